// Everything that shows once somebody is signed in, so that it comes as one file.
import "@/core/settings/AccessibilityOverrideStore";
import "@/core/settings/StatusExpiryService";
import { when } from "mobx";
import { DeveloperModeStore } from "@/core/settings/DeveloperModeStore";
import { GeoIPStore } from "@/core/instance/GeoIPStore";
import { getDesktopBridge } from "@/core/shell/NativeUtils";
import { UpdaterStore } from "@/core/shell/UpdaterStore";
import { GatewayConnectionStore } from "@/gateway/GatewayConnectionStore";
import { openAlert, openUserSettings } from "@/open";
import { UserStore } from "@/stores/users/UserStore";
import { followLocation } from "./routing/lastLocation";
import { followQuickSwitcherIntent } from "./quickSwitcher/openQuickSwitcher";
import { followActivity } from "./services/activity";
import { followClaiming } from "./services/claimReminder";
import { followDocumentStyle } from "./services/documentStyle";
import { followEdgeSwipes } from "./services/edgeSwipes";
import { followEscapeKey } from "./services/escapeKey";
import { followNativeBack } from "./services/nativeBack";
import { followUnread } from "./services/unreadBadge";
import { followZoom } from "./services/zoom";

export { NothingOpen } from "@/features/navigation/NothingOpen";
export { AppOverlays } from "./layouts/AppOverlays";
export { sessionGuests } from "./dispatch/guests";
export { AppLayout } from "./layouts/AppLayout";
export { ChannelLayout } from "./layouts/ChannelLayout";
export { DMLayout } from "./layouts/DMLayout";
export { GuildLayout } from "./layouts/GuildLayout";
export { GuildsLayout } from "./layouts/GuildsLayout";

// What speaks of a lost connection can't be fetched over it.
void when(() => GatewayConnectionStore.isReady).then(openAlert.preload);

followDocumentStyle();
followActivity();
followZoom();
followEdgeSwipes();
followEscapeKey();
followNativeBack();
followUnread();
followClaiming();
followLocation();
followQuickSwitcherIntent();
getDesktopBridge()?.onOpenSettings?.(() => void openUserSettings());

DeveloperModeStore.setStaffTest(() => UserStore.currentUser?.isStaff() ?? false);
void GeoIPStore.fetchGeoData();
void UpdaterStore.start();
