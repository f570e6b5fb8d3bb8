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
  /** An account of the list. By default the one in use. */
  who?: Id;
  /** The account is not only left here, but disabled or deleted: asks this instead. */
  closing?: ConfirmModalProps;
}

/** The device's accounts as far as the session knows them, and the one in use as its page does. */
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

/** Whoever logs out is told what goes with it. Open it with `confirmLogout`. */
export const LogoutModal = observer(function LogoutModal({ who, closing }: LogoutProps) {
  const { orderedAccounts, currentUserId } = AccountManager;
  const userId = who ?? currentUserId ?? "";
  const account = orderedAccounts.find((one) => one.userId === userId);
  const isLast = orderedAccounts.length < 2;
  const isCurrent = userId === currentUserId;

  const [hasFiles, setHasFiles] = useState(false);
  useEffect(() => void hasOwnFiles().then(setHasFiles, () => {}), []);

  // The screen of a lost connection, which covers all other dialogs, opens this one.
  useLayoutEffect(() => {
    overlayRoot.style.zIndex = "calc(var(--z-index-overlay) + 2)";
    return () => void overlayRoot.style.removeProperty("z-index");
  }, []);

  function getTitle() {
    return who ? t`Sign out of ${{ displayName: account?.userData?.username ?? who }}` : t`Leaving so soon?`;
  }
  function getOutcome() {
    if (!isCurrent)
      return t`This account will have to log in again on this device. You stay signed in with the present one.`;
    if (!who) return t`Hope to see you back in the future`;
    return isLast
      ? t`Signing out will bring you to the login screen.`
      : t`Signing out will bring you to the login screen so you can pick another account.`;
  }

  const isForGood = !isClaimed(userId);
  return (
    <ConfirmModal
      title={getTitle()}
      primaryText={who ? t`Sign out` : t`Log Out`}
      secondaryText={who ? undefined : t`I changed my mind`}
      onPrimary={() => (who ? AccountManager.removeStoredAccount(who) : AccountManager.logout())}
      {...closing}
      description={
        <div className={styles.facts}>
          {isForGood ? (
            <p>{t`This account has no email address and password yet. You can't come back to it.`}</p>
          ) : (
            <p>{closing?.description ?? getOutcome()}</p>
          )}
          {(DraftStore.hasDrafts(userId) || UnsentStore.hasMessages(userId)) && (
            <p>{t`What you have written but not sent will be removed from this device.`}</p>
          )}
          {isLast && hasFiles && <p>{t`Your own sounds and camera backgrounds will be removed from this device.`}</p>}
        </div>
      }
      preview={
        <>
          {isForGood && isCurrent && GatewayConnectionStore.isReady && (
            <div>
              <Button small fitContent onClick={() => void openClaimAccountModal()}>
                <Trans>Claim Account</Trans>
              </Button>
            </div>
          )}
          {closing?.preview}
        </>
      }
    />
  );
});
