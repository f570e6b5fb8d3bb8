import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { SettingsSection } from "@/uikit/settings/SettingsSection";
import { SettingsTabContainer } from "@/uikit/settings/SettingsTabContainer";
import { VideoTab } from "./VideoTab";
import { VoiceTab } from "./VoiceTab";

/** Opening this tab never asks for access to a device. Only its buttons do. */
export const VoiceVideoTab = observer(function VoiceVideoTab() {
  return (
    <SettingsTabContainer>
      <SettingsSection id="voice" title={t`Audio`} description={t`Configure your microphone, speakers, and input mode`}>
        <VoiceTab />
      </SettingsSection>
      <SettingsSection id="video" title={t`Video`} description={t`Configure your camera and video settings`}>
        <VideoTab />
      </SettingsSection>
    </SettingsTabContainer>
  );
});
