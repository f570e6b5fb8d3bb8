import { preloadQuickSwitcher } from "@/app/quickSwitcher/openQuickSwitcher";
import { changePage } from "@/app/routing/changePage";
import { followLocation } from "@/app/routing/lastLocation";
import { AccessibilityStore } from "@/core/settings/AccessibilityStore";
import { isNativeMobile } from "@/core/shell/NativeUtils";
import { isDesktopShell } from "@/core/shell/platformFlags";
import { preloadExpressionPicker } from "@/open/expressions";
import { setPageChange } from "@/router/RouterProvider";
import { followWriting } from "@/uikit/focus/writing";
import { loadPlacement } from "@/uikit/layers/usePlacement";
import { LazyContextMenu } from "@/uikit/menus/LazyContextMenu";
import { followActivity } from "../activity";
import { afterStart } from "../afterStart";
import { followDocumentStyle } from "../documentStyle";
import { followEscapeKey } from "../escapeKey";
import { handleGlobalContextMenu } from "../globalContextMenu";
import { followZoom } from "../zoom";

followWriting();
setPageChange(changePage);
followDocumentStyle();
// Not after the start, which may wait for a connection.
if (AccessibilityStore.customThemeCss && (isDesktopShell || isNativeMobile()))
  void import("../themeRescue").then(({ rescueFromTheme }) => void rescueFromTheme());
followActivity();
followZoom();
followEscapeKey();
followLocation();
// Whoever opens these by a key types on at once.
afterStart(preloadQuickSwitcher);
afterStart(preloadExpressionPicker);
document.addEventListener("contextmenu", handleGlobalContextMenu);
afterStart(loadPlacement);
afterStart(LazyContextMenu.preload);
