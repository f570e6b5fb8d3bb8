import { followQuickSwitcherIntent, preloadQuickSwitcher } from "@/app/quickSwitcher/openQuickSwitcher";
import { changePage } from "@/app/routing/changePage";
import { followLocation } from "@/app/routing/lastLocation";
import { AccessibilityStore } from "@/core/settings/AccessibilityStore";
import { setPageChange } from "@/router/RouterProvider";
import { keepTypingForOverlay } from "@/uikit/focus/keepTypingForOverlay";
import { followTyping } from "@/uikit/focus/strayTyping";
import { holdPressesTogether } from "@/uikit/layers/holdPressesTogether";
import { loadPlacement } from "@/uikit/layers/usePlacement";
import { LazyContextMenu } from "@/uikit/menus/LazyContextMenu";
import { setTypingKeeper } from "@/uikit/util/loadComponent";
import { followActivity } from "../activity";
import { afterStart } from "../afterStart";
import { followDocumentStyle } from "../documentStyle";
import { followEscapeKey } from "../escapeKey";
import { handleGlobalContextMenu } from "../globalContextMenu";
import { followZoom } from "../zoom";

followTyping();
setPageChange(changePage);
holdPressesTogether();
setTypingKeeper(keepTypingForOverlay);
followDocumentStyle();
// Not after the start, which may wait for a connection.
if (AccessibilityStore.customThemeCss)
  void import("../themeRescue").then(({ rescueFromTheme }) => void rescueFromTheme());
followActivity();
followZoom();
followEscapeKey();
followLocation();
followQuickSwitcherIntent();
// Its first use is as quick as any other: who types on blindly would write in the channel behind it.
afterStart(preloadQuickSwitcher);
document.addEventListener("contextmenu", handleGlobalContextMenu);
afterStart(loadPlacement);
afterStart(LazyContextMenu.preload);
