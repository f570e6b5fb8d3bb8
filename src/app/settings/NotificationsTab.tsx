import { NotificationSettingsSection } from "@/features/user-settings/notifications/NotificationSettingsSection";
import { PushSettings } from "@/features/user-settings/notifications/PushSettings";
import { NotificationSoundsList } from "@/features/voice/sounds/NotificationSoundsList";
import { SettingsTabContainer } from "@/uikit/settings/SettingsTabContainer";

export function NotificationsTab() {
  return (
    <SettingsTabContainer>
      <NotificationSettingsSection />
      <NotificationSoundsList />
      <PushSettings />
    </SettingsTabContainer>
  );
}
