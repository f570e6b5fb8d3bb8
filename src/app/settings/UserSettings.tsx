import { UserSettingsModal, type UserSettingsProps } from "@/features/user-settings/UserSettingsModal";
import { settingsSearchIndex } from "./settingsSearchIndex";
import { userSettingsTabs } from "./userSettingsTabs";

/** Puts the tabs of all features into the one dialog. */
export function UserSettings(props: UserSettingsProps) {
  return <UserSettingsModal {...props} tabs={userSettingsTabs} searchIndex={settingsSearchIndex} />;
}
