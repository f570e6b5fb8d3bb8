import { getDesktopBridge } from "@/core/shell/NativeUtils";
import { UpdaterStore } from "@/core/shell/UpdaterStore";
import { openUserSettings } from "@/open/settings";
import { followNativeBack } from "../nativeBack";
import { followUnread } from "../unreadBadge";

followNativeBack();
followUnread();
getDesktopBridge()?.onOpenSettings?.(() => void openUserSettings());
void UpdaterStore.start();
