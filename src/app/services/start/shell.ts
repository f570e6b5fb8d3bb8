import { getDesktopBridge } from "@/core/shell/NativeUtils";
import { openUserSettings } from "@/open/settings";
import { afterStart } from "../afterStart";
import { followNativeBack } from "../nativeBack";
import { followUnread } from "../unreadBadge";
import { startUpdates } from "../updates";

followNativeBack();
followUnread();
getDesktopBridge()?.onOpenSettings?.(() => void openUserSettings());
afterStart(startUpdates);
afterStart(async () => (await import("./deferred")).startDeferredServices());
if (getDesktopBridge()) afterStart(async () => (await import("../../shell/textFieldMenu")).followTextFieldMenus());
