import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { SettingsSection } from "@/uikit/settings/SettingsSection";
import { SettingsTabContainer } from "@/uikit/settings/SettingsTabContainer";
import { DisplayTab } from "./DisplayTab";
import { InteractionTab } from "./InteractionTab";
import { MediaTab } from "./MediaTab";

/** What a conversation shows. */
export const ChatSettingsTab = observer(function ChatSettingsTab() {
  return (
    <SettingsTabContainer>
      <SettingsSection
        id="display"
        title={t`Display`}
        description={t`Control how messages, media, and other content are displayed.`}
      >
        <DisplayTab />
      </SettingsSection>
      <SettingsSection id="media" title={t`Media`} description={t`Customize media size preferences.`}>
        <MediaTab />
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
    </SettingsTabContainer>
  );
});
