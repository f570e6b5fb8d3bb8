import { followQuickSwitcherIntent } from "@/app/quickSwitcher/openQuickSwitcher";
import { followLocation } from "@/app/routing/lastLocation";
import { followActivity } from "../activity";
import { followDocumentStyle } from "../documentStyle";
import { followEdgeSwipes } from "../edgeSwipes";
import { followEscapeKey } from "../escapeKey";
import { handleGlobalContextMenu } from "../globalContextMenu";
import { followZoom } from "../zoom";

followDocumentStyle();
followActivity();
followZoom();
followEdgeSwipes();
followEscapeKey();
followLocation();
followQuickSwitcherIntent();
document.addEventListener("contextmenu", handleGlobalContextMenu);
