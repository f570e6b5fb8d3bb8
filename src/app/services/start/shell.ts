import { getDesktopBridge } from "@/core/shell/NativeUtils";
import { GatewayConnectionStore } from "@/gateway/GatewayConnectionStore";
import { openUserSettings } from "@/open/settings";
import { afterStart } from "../afterStart";
import { followNativeBack } from "../nativeBack";
import { followUnread } from "../unreadBadge";
import { startUpdates } from "../updates";

followNativeBack();
followUnread();
getDesktopBridge()?.onOpenSettings?.(() => GatewayConnectionStore.isReady && void openUserSettings());
afterStart(startUpdates);
afterStart(async () => (await import("./deferred")).startDeferredServices());
if (getDesktopBridge())
  void import("../../shell/textFieldMenu").then(({ followTextFieldMenus }) => followTextFieldMenus());
