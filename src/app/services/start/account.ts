import { when } from "mobx";
import { GeoIPStore } from "@/core/instance/GeoIPStore";
import { DeveloperModeStore } from "@/core/settings/DeveloperModeStore";
import { GatewayConnectionStore } from "@/gateway/GatewayConnectionStore";
import { openAlert } from "@/open/dialogs";
import { UserStore } from "@/stores/users/UserStore";
import { followClaiming } from "../claimReminder";

// The alert that reports a lost connection can't be fetched once the connection is lost.
void when(() => GatewayConnectionStore.isReady).then(openAlert.preload);
followClaiming();
DeveloperModeStore.setStaffTest(() => UserStore.currentUser?.isStaff() ?? false);
void GeoIPStore.fetchGeoData();
