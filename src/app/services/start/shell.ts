import { getDesktopBridge } from "@/core/shell/NativeUtils";
import { GatewayConnectionStore } from "@/gateway/GatewayConnectionStore";
import { openUserSettings } from "@/open/settings";
import { afterStart, fetchPatiently } from "../afterStart";
import { followNativeBack } from "../nativeBack";
import { startUpdates } from "../updates";

followNativeBack();
getDesktopBridge()?.onOpenSettings?.(() => GatewayConnectionStore.isReady && void openUserSettings());
afterStart(startUpdates);
afterStart(async () => (await fetchPatiently(() => import("./deferred"))).startDeferredServices());
if (getDesktopBridge())
  void import("../../shell/textFieldMenu").then(({ followTextFieldMenus }) => followTextFieldMenus());
