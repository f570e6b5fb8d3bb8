import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { UserStore } from "@/stores/users/UserStore";
import { SettingsSection } from "@/uikit/settings/SettingsSection";
import { SettingsTabContainer } from "@/uikit/settings/SettingsTabContainer";
import { AccountSection } from "./account/AccountSection";
import { DangerZoneSection } from "./account/DangerZoneSection";
import { SecuritySection } from "./factors/SecuritySection";

export const AccountSecurityTab = observer(function AccountSecurityTab() {
  const user = UserStore.currentUser;
  if (!user) return null;
  return (
    <SettingsTabContainer>
      <SettingsSection
        id="account"
        title={t`Account`}
        description={t`Manage your email, password, and account settings`}
      >
        <AccountSection user={user} />
      </SettingsSection>
      <SettingsSection
        id="security"
        title={t`Security`}
        description={t`Protect your account with two-factor authentication and passkeys`}
      >
        <SecuritySection user={user} />
      </SettingsSection>
      <SettingsSection id="danger_zone" title={t`Danger Zone`} description={t`Irreversible and destructive actions`}>
        <DangerZoneSection user={user} />
      </SettingsSection>
    </SettingsTabContainer>
  );
});
