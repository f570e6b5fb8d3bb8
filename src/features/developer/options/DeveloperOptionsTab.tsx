/*
 * Lays out the developer settings as sections in one container. It takes the gateway socket and
 * the current user from their stores and hands them down as props, so that the sections which need
 * them can rely on a value and have no null checks of their own.
 */
import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { ConnectionStore } from "@/gateway/ConnectionStore";
import { UserStore } from "@/stores/users/UserStore";
import { SettingsSection } from "@/uikit/settings/SettingsSection";
import { SettingsTabContainer } from "@/uikit/settings/SettingsTabContainer";
import { TypographyShowcase } from "../typography/TypographyShowcase";
import { AccountPremiumOptions } from "./AccountPremiumOptions";
import { DeveloperTools } from "./DeveloperTools";
import { GeneralOptions } from "./GeneralOptions";
import { MockingOptions } from "./MockingOptions";
import { NagbarOverrides } from "./NagbarOverrides";

export const DeveloperOptionsTab = observer(function DeveloperOptionsTab() {
  // Socket and user are both read during the render, so that the observer can pick up a replaced
  // one and pass it on.
  const { socket } = ConnectionStore;
  const user = UserStore.currentUser;
  // If either is absent, the whole tab is empty, including sections that use neither, such as the
  // typography.
  if (!socket || !user) return null;

  return (
    <SettingsTabContainer>
      <SettingsSection id="general" title={t`General`}>
        <GeneralOptions />
      </SettingsSection>
      <SettingsSection id="account_premium" title={t`Account & Premium`}>
        <AccountPremiumOptions user={user} />
      </SettingsSection>
      <SettingsSection id="mocking" title={t`Mocking`}>
        <MockingOptions user={user} />
      </SettingsSection>
      <SettingsSection id="nagbars" title={t`Nagbars`}>
        <NagbarOverrides />
      </SettingsSection>
      <SettingsSection id="tools" title={t`Tools`}>
        <DeveloperTools socket={socket} />
      </SettingsSection>
      <SettingsSection id="typography" title={t`Typography`}>
        <TypographyShowcase />
      </SettingsSection>
    </SettingsTabContainer>
  );
});
