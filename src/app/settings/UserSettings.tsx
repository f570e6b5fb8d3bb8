import { UserSettingsModal, type UserSettingsProps } from "@/features/user-settings/UserSettingsModal";
import { settingsSearchIndex } from "./settingsSearchIndex";
import { userSettingsTabs } from "./userSettingsTabs";

/** The user settings dialog with the tabs of all features. */
export function UserSettings(props: UserSettingsProps) {
  return <UserSettingsModal {...props} tabs={userSettingsTabs} searchIndex={settingsSearchIndex} />;
}
