import { UserSettingsModal, type UserSettingsProps } from "@/features/user-settings/UserSettingsModal";
import { userSettingsTabs } from "./userSettingsTabs";

/** Puts the tabs of all features into the one dialog. */
export function UserSettings(props: UserSettingsProps) {
  return <UserSettingsModal {...props} tabs={userSettingsTabs} />;
}
