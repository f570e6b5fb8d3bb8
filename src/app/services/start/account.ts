import { when } from "mobx";
import { DeveloperModeStore } from "@/core/settings/DeveloperModeStore";
import { DeveloperOptionsStore } from "@/core/settings/DeveloperOptionsStore";
import { UserStore } from "@/stores/users/UserStore";
import { openAlert } from "@/uikit/modals/dialogs";
import { lookUpLocation } from "../../start/connectEarly";
import { afterStart } from "../afterStart";
import { followRequiredActions } from "../requiredActions";

// The alert that reports a lost connection can't be fetched once the connection is lost.
afterStart(openAlert.preload);
followRequiredActions();
DeveloperModeStore.setStaffTest(() => UserStore.currentUser?.isStaff() ?? false);
lookUpLocation();
afterStart(async () => {
  await when(() => {
    const { showMyselfTyping, mockGeoBlocked, forceUpdateReady } = DeveloperOptionsStore;
    return showMyselfTyping || mockGeoBlocked || forceUpdateReady;
  });
  (await import("@/features/developer/options/followDeveloperOptions")).followDeveloperOptions();
});
