import { i18n } from "@lingui/core";
import { t } from "@lingui/core/macro";
import { Trans } from "@lingui/react/macro";
import { CaretRightIcon } from "@phosphor-icons/react/dist/csr/CaretRight";
import { GearSixIcon } from "@phosphor-icons/react/dist/csr/GearSix";
import { UsersIcon } from "@phosphor-icons/react/dist/csr/Users";
import { observer } from "mobx-react-lite";
import { StatusIcon } from "@/avatars/StatusIcon";
import { getStatusLabel } from "@/core/api/getStatusLabel";
import { LocalPresenceStore } from "@/core/settings/LocalPresenceStore";
import { openAccountSwitcher } from "@/open/account";
import { openUserSettings } from "@/open/settings";
import { openStatusSheet } from "@/open/status";
import { useLayoutRedirect } from "@/router/useLayoutRedirect";
import { buildPreviewProfile } from "@/stores/users/buildPreviewProfile";
import { UserStore } from "@/stores/users/UserStore";
import { VisuallyHidden } from "@/uikit/layout/VisuallyHidden";
import { ProfileMemberSince } from "./card/ProfileMemberSince";
import { EditProfileButton } from "./EditProfileButton";
import { OwnProfileCard } from "./OwnProfileCard";
import { NoteButton } from "./sheet/NoteButton";

import styles from "./YouPage.module.css";

/** The phone's page with the user's own profile, status and accounts. */
export const YouPage = observer(function YouPage() {
  const user = UserStore.currentUser;
  // In a wide window, the user area below the lists replaces this page.
  useLayoutRedirect("phone");
  if (!user) return null;
  const { status } = LocalPresenceStore;

  return (
    <main className={styles.page}>
      <VisuallyHidden role="heading" aria-level={1}>
        <Trans>You</Trans>
      </VisuallyHidden>
      <VisuallyHidden role="heading" aria-level={2}>
        <Trans>Profile</Trans>
      </VisuallyHidden>
      <button
        type="button"
        aria-label={t`User Settings`}
        className={styles.settings}
        onClick={() => void openUserSettings()}
      >
        <GearSixIcon size={22} weight="fill" />
      </button>
      <OwnProfileCard onAvatarClick={() => void openStatusSheet({})}>
        <EditProfileButton fitContainer />
        <ProfileMemberSince profile={buildPreviewProfile(user)} />
        <NoteButton userId={user.id} />
        <div className={styles.rows}>
          <button type="button" className={styles.row} onClick={() => void openStatusSheet({})}>
            <span aria-hidden="true" className={styles.icon}>
              <StatusIcon status={status} size={18} />
            </span>
            <span className={styles.label}>{getStatusLabel(i18n, status)}</span>
            <CaretRightIcon size={18} />
          </button>
          <button type="button" className={styles.row} onClick={() => void openAccountSwitcher()}>
            <UsersIcon size={20} weight="fill" className={styles.icon} />
            <span className={styles.label}>
              <Trans>Switch Accounts</Trans>
            </span>
            <CaretRightIcon size={18} />
          </button>
        </div>
      </OwnProfileCard>
    </main>
  );
});
