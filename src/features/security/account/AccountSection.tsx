import { t } from "@lingui/core/macro";
import { Trans } from "@lingui/react/macro";
import { observer } from "mobx-react-lite";
import { useState } from "react";
import { formatRelativeDayTime } from "@/core/util/DateUtils";
import { openClaimAccountModal } from "@/open/account";
import type { UserRecord } from "@/stores/users/UserRecord";
import { Button } from "@/uikit/buttons/Button";
import { useBusyButton } from "@/uikit/hooks/useBusy";
import { UnclaimedAccountAlert } from "@/uikit/indicators/UnclaimedAccountAlert";
import { WarningAlert } from "@/uikit/indicators/WarningAlert";
import { modal } from "@/uikit/modals/opener";
import { resendVerificationEmail } from "../resendVerificationEmail";
import shared from "../Security.module.css";
import { SecurityGroup } from "../SecurityGroup";
import { SecurityRow } from "../SecurityRow";
import styles from "./Account.module.css";

const openEmailChange = modal(() => import("./EmailChangeModal"), { key: "email-change" });
const openPasswordChange = modal(() => import("./PasswordChangeModal"), { key: "password-change" });

const maskEmail = (email: string) => email.replace(/^.*(?=@)/, (name) => "*".repeat(name.length));

export const AccountSection = observer(function AccountSection({ user }: { user: UserRecord }) {
  const [isRevealed, setIsRevealed] = useState(false);
  const resend = useBusyButton(resendVerificationEmail);
  const { email, passwordLastChangedAt: changedAt } = user;

  const unverifiedNotice = email && !user.verified && (
    <WarningAlert
      title={t`Email Verification Required`}
      actions={
        <Button small fitContent variant="secondary" {...resend}>
          <Trans>Resend Email</Trans>
        </Button>
      }
    >
      <Trans>Please check your inbox for a verification email.</Trans>
    </WarningAlert>
  );

  return (
    <div className={shared.subsections}>
      {!email && <UnclaimedAccountAlert />}
      <SecurityGroup
        title={t`Email Settings`}
        description={t`Manage the email address you use to sign in to Nembra`}
        notice={unverifiedNotice}
      >
        {email ? (
          <SecurityRow
            label={t`Email Address`}
            description={
              <>
                <bdi className={isRevealed ? styles.shownEmail : undefined}>
                  {isRevealed ? email : maskEmail(email)}
                </bdi>{" "}
                <button type="button" data-small className={styles.reveal} onClick={() => setIsRevealed(!isRevealed)}>
                  {isRevealed ? t`Hide` : t`Reveal`}
                </button>
              </>
            }
          >
            <Button small onClick={() => void openEmailChange()}>
              <Trans>Change Email</Trans>
            </Button>
          </SecurityRow>
        ) : (
          <SecurityRow
            label={t`Email Address`}
            description={<span className={shared.warning}>{t`No email address set`}</span>}
          >
            <Button small onClick={() => void openClaimAccountModal()}>
              <Trans>Add Email</Trans>
            </Button>
          </SecurityRow>
        )}
      </SecurityGroup>
      <SecurityGroup title={t`Password`} description={t`Change your password to keep your account secure`}>
        {email ? (
          <SecurityRow
            label={t`Current Password`}
            description={changedAt ? t`Last changed: ${formatRelativeDayTime(changedAt)}` : t`Last changed: Never`}
          >
            <Button small onClick={() => void openPasswordChange()}>
              <Trans>Change Password</Trans>
            </Button>
          </SecurityRow>
        ) : (
          <SecurityRow label={t`Password`} description={<span className={shared.warning}>{t`No password set`}</span>}>
            <Button small onClick={() => void openClaimAccountModal()}>
              <Trans>Set Password</Trans>
            </Button>
          </SecurityRow>
        )}
      </SecurityGroup>
    </div>
  );
});
