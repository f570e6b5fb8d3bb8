import { NotificationSettingsSection } from "@/features/notifications/settings/NotificationSettingsSection";
import { PushSettings } from "@/features/notifications/settings/PushSettings";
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
