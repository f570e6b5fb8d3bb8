import { followQuickSwitcherIntent } from "@/app/quickSwitcher/openQuickSwitcher";
import { followLocation } from "@/app/routing/lastLocation";
import { followActivity } from "../activity";
import { followDocumentStyle } from "../documentStyle";
import { followEdgeSwipes } from "../edgeSwipes";
import { followEscapeKey } from "../escapeKey";
import { followZoom } from "../zoom";

followDocumentStyle();
followActivity();
followZoom();
followEdgeSwipes();
followEscapeKey();
followLocation();
followQuickSwitcherIntent();
