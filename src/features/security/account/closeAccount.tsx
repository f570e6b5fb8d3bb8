import { t } from "@lingui/core/macro";
import { Trans } from "@lingui/react/macro";
import { GuildIcon } from "@/avatars/GuildIcon";
import type { Id } from "@/core/wire/common";
import { AccountManager } from "@/gateway/AccountManager";
import { confirmLogout } from "@/open/account";
import type { GuildRecord } from "@/stores/guilds/GuildRecord";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { rememberDeletionRequest } from "@/stores/users/deletionRequests";
import type { ConfirmModalProps } from "@/uikit/modals/ConfirmModal";
import { openConfirm } from "@/uikit/modals/dialogs";
import shared from "../Security.module.css";
import { disableAccount, requestAccountDeletion } from "../securityRequests";
import styles from "./Account.module.css";

type Action = "disable" | "delete";

const SHOWN_GUILDS = 3;

function warnOfOwnership(guilds: readonly GuildRecord[], action: Action) {
  const remainingCount = guilds.length - SHOWN_GUILDS;
  void openConfirm({
    title: action === "disable" ? t`Cannot Disable Account` : t`Cannot Delete Account`,
    description:
      action === "disable"
        ? t`You cannot disable your account while you own communities. Please transfer ownership of the following communities first:`
        : t`You cannot delete your account while you own communities. Please transfer ownership of the following communities first:`,
    preview: (
      <>
        <ul className={shared.box}>
          {guilds.slice(0, SHOWN_GUILDS).map((guild) => (
            <li key={guild.id} className={styles.guild}>
              <GuildIcon guild={guild} size={40} />
              {guild.name}
            </li>
          ))}
          {remainingCount > 0 && <li className={shared.text}>{t`and ${remainingCount} more`}</li>}
        </ul>
        <p className={shared.text}>
          <Trans>To transfer ownership, right-click a member (on phones: hold) and choose Transfer Ownership.</Trans>
        </p>
      </>
    ),
    secondaryText: t`OK`,
  });
}

/** Uses the logout dialog: closing the account also signs this device out, and the dialog says what will be lost. */
const confirmClosing = (closing: ConfirmModalProps) =>
  void confirmLogout({ closeAccountProps: { secondaryText: t`Cancel`, ...closing } });

function confirmDisable() {
  confirmClosing({
    title: t`Disable Account`,
    description: t`Disabling your account will log you out of all sessions. You can re-enable your account at any time by logging in again.`,
    primaryText: t`Disable Account`,
    onPrimary: () => AccountManager.closeAccount("disable", disableAccount),
  });
}

function confirmDelete(userId: Id) {
  confirmClosing({
    title: t`Delete Account`,
    description: t`Are you sure you want to delete your account? This action will schedule your account for permanent deletion.`,
    preview: (
      <>
        <div className={shared.box}>
          <strong>{t`Important information:`}</strong>
          <ul className={styles.facts}>
            <li>{t`You can cancel the deletion process within 14 days`}</li>
            <li>{t`After 14 days, your account will be permanently deleted`}</li>
            <li>{t`Once deletion is processed, you cannot recover access to your account`}</li>
            <li>{t`You will not be able to delete your sent messages after your account is deleted`}</li>
          </ul>
        </div>
        <p className={shared.text}>
          <Trans>
            If you want to export your data or delete your messages first, please visit the Privacy Dashboard section in
            User Settings before proceeding.
          </Trans>
        </p>
      </>
    ),
    primaryText: t`Delete Account`,
    onPrimary: () =>
      AccountManager.closeAccount("delete", () => requestAccountDeletion().then(() => rememberDeletionRequest(userId))),
  });
}

/** Asks before disabling or deleting the account. Owners of communities must transfer them first. */
export function confirmCloseAccount(userId: string, action: Action): void {
  const owned = GuildStore.getOwnedGuilds(userId);
  if (owned.length > 0) warnOfOwnership(owned, action);
  else if (action === "disable") confirmDisable();
  else confirmDelete(userId);
}
