import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { SettingsSection } from "@/uikit/settings/SettingsSection";
import { SettingsTabContainer } from "@/uikit/settings/SettingsTabContainer";
import { CommunicationTab } from "./CommunicationTab";
import { ConnectionsTab } from "./ConnectionsTab";
import { DataDeletionTab } from "./DataDeletionTab";
import { DataExportSection } from "./DataExportSection";
import { TrustedDomains } from "./TrustedDomains";

export const PrivacySafetyTab = observer(function PrivacySafetyTab() {
  return (
    <SettingsTabContainer>
      <SettingsSection
        id="connections"
        title={t({ message: "Connections", comment: "the people who may contact you; not the network" })}
        description={t`Control who can send you friend requests and direct messages`}
      >
        <ConnectionsTab />
      </SettingsSection>
      <SettingsSection
        id="communication"
        title={t`Communication`}
        description={t`Control who can call you and add you to group chats`}
      >
        <CommunicationTab />
      </SettingsSection>
      <SettingsSection
        id="trusted-domains"
        title={t`Trusted Domains`}
        description={t`Links to these domains open without a warning`}
      >
        <TrustedDomains />
      </SettingsSection>
      <SettingsSection
        id="data-export"
        title={t`Data Export`}
        description={t`Download a complete package of your account data, including all messages and attachment URLs`}
        isAdvanced
        defaultExpanded={false}
      >
        <DataExportSection />
      </SettingsSection>
      <SettingsSection
        id="data-deletion"
        title={t`Data Deletion`}
        description={t`Permanently delete all messages you have sent across the platform`}
        isAdvanced
        defaultExpanded={false}
      >
        <DataDeletionTab />
      </SettingsSection>
    </SettingsTabContainer>
  );
});
