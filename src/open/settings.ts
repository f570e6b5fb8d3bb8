import { menu } from "@/uikit/menus/opener";
import { modal } from "@/uikit/modals/opener";

export const openUserSettings = modal(() => import("@/app/settings/UserSettings"), {
  key: "user-settings",
  isBackground: true,
});
export const openSettingsMenu = menu(() => import("@/app/settings/SettingsTabsMenu"));
