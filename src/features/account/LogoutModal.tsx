import { t } from "@lingui/core/macro";
import { Trans } from "@lingui/react/macro";
import { observer } from "mobx-react-lite";
import { useEffect, useLayoutEffect, useState } from "react";
import type { Id } from "@/core/wire/common";
import { AccountManager } from "@/gateway/AccountManager";
import { GatewayConnectionStore } from "@/gateway/GatewayConnectionStore";
import { openClaimAccountModal } from "@/open/account";
import { DraftStore } from "@/stores/drafts/DraftStore";
import { UnsentStore } from "@/stores/messages/sending/UnsentStore";
import { UserStore } from "@/stores/users/UserStore";
import { Button } from "@/uikit/buttons/Button";
import { overlayRoot } from "@/uikit/layers/overlayRoot";
import { ConfirmModal, type ConfirmModalProps } from "@/uikit/modals/ConfirmModal";
import { VoiceSettingsStore } from "@/voice/settings/VoiceSettingsStore";
import { CustomSoundsDB } from "@/voice/sounds/CustomSoundsDB";
import styles from "./LogoutModal.module.css";

export interface LogoutProps {
  /** The account to sign out. By default the current one. */
  targetUserId?: Id;
  /** Replaces texts and actions when the account is to be disabled or deleted. */
  closeAccountProps?: ConfirmModalProps;
}

/** Returns whether the account has an e-mail address, or true if this device has no data about it. */
function isClaimed(userId: Id): boolean {
  const { currentUser } = UserStore;
  if (currentUser?.id === userId) return currentUser.isClaimed();
  const stored = AccountManager.orderedAccounts.find((account) => account.userId === userId);
  return !stored?.userData || Boolean(stored.userData.email);
}

async function hasOwnFiles(): Promise<boolean> {
  if (VoiceSettingsStore.backgroundImages.length > 0 || (await CustomSoundsDB.getEntranceSound())) return true;
  return (await CustomSoundsDB.getAllCustomSounds()).length > 0;
}

/** Asks before signing out, and says what will be lost. Open it with `confirmLogout`. */
export const LogoutModal = observer(function LogoutModal({ targetUserId, closeAccountProps }: LogoutProps) {
  const { orderedAccounts, currentUserId } = AccountManager;
  const userId = targetUserId ?? currentUserId ?? "";
  const account = orderedAccounts.find((one) => one.userId === userId);
  const isLast = orderedAccounts.length < 2;
  const isCurrent = userId === currentUserId;

  const [hasFiles, setHasFiles] = useState(false);
  useEffect(() => void hasOwnFiles().then(setHasFiles, () => {}), []);

  // The screen for a lost connection covers all other dialogs, but can open this one, which must appear above it.
  useLayoutEffect(() => {
    overlayRoot.style.zIndex = "calc(var(--z-index-overlay) + 2)";
    return () => void overlayRoot.style.removeProperty("z-index");
  }, []);

  function getTitle() {
    return targetUserId
      ? t`Sign out of ${{ displayName: account?.userData?.username ?? targetUserId }}`
      : t`Leaving so soon?`;
  }
  function getOutcome() {
    if (!isCurrent)
      return t`This account will have to log in again on this device. You stay signed in with the present one.`;
    if (!targetUserId) return t`Hope to see you back in the future`;
    return isLast
      ? t`Signing out will bring you to the login screen.`
      : t`Signing out will bring you to the login screen so you can pick another account.`;
  }

  const isUnclaimed = !isClaimed(userId);
  return (
    <ConfirmModal
      title={getTitle()}
      primaryText={targetUserId ? t`Sign out` : t`Log Out`}
      secondaryText={targetUserId ? undefined : t`I changed my mind`}
      onPrimary={() => (targetUserId ? AccountManager.removeStoredAccount(targetUserId) : AccountManager.logout())}
      {...closeAccountProps}
      description={
        <div className={styles.facts}>
          {isUnclaimed ? (
            <p>{t`This account has no email address and password yet. You can't come back to it.`}</p>
          ) : (
            <p>{closeAccountProps?.description ?? getOutcome()}</p>
          )}
          {(DraftStore.hasDrafts(userId) || UnsentStore.hasMessages(userId)) && (
            <p>{t`What you have written but not sent will be removed from this device.`}</p>
          )}
          {isLast && hasFiles && <p>{t`Your own sounds and camera backgrounds will be removed from this device.`}</p>}
        </div>
      }
      preview={
        <>
          {isUnclaimed && isCurrent && GatewayConnectionStore.isReady && (
            <div>
              <Button small fitContent onClick={() => void openClaimAccountModal()}>
                <Trans>Claim Account</Trans>
              </Button>
            </div>
          )}
          {closeAccountProps?.preview}
        </>
      }
    />
  );
});
