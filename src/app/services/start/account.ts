import { when } from "mobx";
import { GeoIPStore } from "@/core/instance/GeoIPStore";
import { DeveloperModeStore } from "@/core/settings/DeveloperModeStore";
import { DeveloperOptionsStore } from "@/core/settings/DeveloperOptionsStore";
import { GatewayConnectionStore } from "@/gateway/GatewayConnectionStore";
import { openAlert } from "@/open/dialogs";
import { UserStore } from "@/stores/users/UserStore";
import { afterStart } from "../afterStart";
import { followClaiming } from "../claimReminder";
import { followRequiredActions } from "../requiredActions";

// The alert that reports a lost connection can't be fetched once the connection is lost.
void when(() => GatewayConnectionStore.isReady).then(openAlert.preload);
followClaiming();
followRequiredActions();
DeveloperModeStore.setStaffTest(() => UserStore.currentUser?.isStaff() ?? false);
void GeoIPStore.fetchGeoData();
afterStart(async () => {
  await when(() => DeveloperOptionsStore.showMyselfTyping || DeveloperOptionsStore.mockGeoBlocked);
  (await import("@/features/developer/options/followDeveloperOptions")).followDeveloperOptions();
});
