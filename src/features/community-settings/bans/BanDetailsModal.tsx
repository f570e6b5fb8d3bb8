/*
 * Shows one ban in a small modal: the banned user, the reason, the dates and the moderator, with
 * buttons to close it or to revoke the ban. Revoking is left to the callback received from the
 * opener.
 */
import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { Avatar } from "@/avatars/Avatar";
import { ME } from "@/core/api/constants";
import { formatMediumDate } from "@/core/util/DateUtils";
import { getNameWithTag } from "@/stores/users/getNameWithTag";
import { UserStore } from "@/stores/users/UserStore";
import { Button } from "@/uikit/buttons/Button";
import { ModalContent } from "@/uikit/modals/ModalContent";
import { useCloseModal } from "@/uikit/modals/ModalContext";
import { ModalFooter } from "@/uikit/modals/ModalFooter";
import { ModalHeader } from "@/uikit/modals/ModalHeader";
import { ModalRoot } from "@/uikit/modals/ModalRoot";
import styles from "./BanDetailsModal.module.css";
import { BanUser } from "./BanUser";
import type { BanProps } from "./confirmRevokeBan";

export const BanDetailsModal = observer(function BanDetailsModal({ ban, onRevoke }: BanProps) {
  const close = useCloseModal();
  // The moderator is looked up by id, and one that UserStore doesn't have is shown as "Unknown".
  const moderator = UserStore.getUser(ban.moderator_id);

  // Closes first, so that anything the callback opens doesn't appear on top of these details.
  function revoke() {
    close();
    onRevoke();
  }

  // A reason made only of spaces counts as none, but a real one is shown untrimmed. The bdi
  // elements keep right-to-left text in a reason or name from reordering what surrounds it.
  // Without an expiry date the whole "Expires" pair is left out.
  return (
    <ModalRoot size="small" centered>
      <ModalHeader title={t`Ban Details`} />
      <ModalContent>
        <BanUser ban={ban} />
        <dl className={styles.details}>
          <dt>{t`Reason`}</dt>
          {ban.reason?.trim() ? (
            <dd>
              <bdi>{ban.reason}</bdi>
            </dd>
          ) : (
            <dd className={styles.muted}>{t`No reason provided`}</dd>
          )}
          <dt>{t`Banned on`}</dt>
          <dd>{formatMediumDate(ban.banned_at)}</dd>
          {ban.expires_at && (
            <>
              <dt>{t`Expires`}</dt>
              <dd>{formatMediumDate(ban.expires_at)}</dd>
            </>
          )}
          <dt>{t`Banned by`}</dt>
          {moderator ? (
            <dd>
              <Avatar user={moderator} size={20} />
              <bdi>{getNameWithTag(moderator, ME)}</bdi>
            </dd>
          ) : (
            <dd className={styles.muted}>{t`Unknown`}</dd>
          )}
        </dl>
      </ModalContent>
      <ModalFooter>
        <Button small variant="secondary" onClick={close}>{t`Close`}</Button>
        <Button small variant="danger-primary" onClick={revoke}>{t`Revoke Ban`}</Button>
      </ModalFooter>
    </ModalRoot>
  );
});
