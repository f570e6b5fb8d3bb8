import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { SettingsSection } from "@/uikit/settings/SettingsSection";
import { SettingsTabContainer } from "@/uikit/settings/SettingsTabContainer";
import { AIAssistantSection } from "./AIAssistantSection";
import { DisplayTab } from "./DisplayTab";
import { InputTab } from "./InputTab";
import { InteractionTab } from "./InteractionTab";
import { MediaTab } from "./MediaTab";

/** The settings for showing and writing messages. */
export const ChatSettingsTab = observer(function ChatSettingsTab() {
  return (
    <SettingsTabContainer>
      <SettingsSection
        id="display"
        title={t({ message: "Display", comment: "how things look; not a screen" })}
        description={t`Control how messages, media, and other content are displayed.`}
      >
        <DisplayTab />
      </SettingsSection>
      <SettingsSection id="media" title={t`Media`} description={t`Customize media size preferences and buttons.`}>
        <MediaTab />
      </SettingsSection>
      <SettingsSection
        id="input"
        title={t({ message: "Input", comment: "writing messages; not a device" })}
        description={t`Customize message input settings.`}
      >
        <InputTab />
      </SettingsSection>
      <SettingsSection
        id="interaction"
        title={t`Interaction`}
        description={t`Configure message interaction settings.`}
        isAdvanced
        defaultExpanded={false}
      >
        <InteractionTab />
      </SettingsSection>
      <SettingsSection
        id="ai"
        title={t`AI Assistant`}
        description={t`Configure built-in /ai command and model settings.`}
        isAdvanced
        defaultExpanded={false}
      >
        <AIAssistantSection />
      </SettingsSection>
    </SettingsTabContainer>
  );
});
