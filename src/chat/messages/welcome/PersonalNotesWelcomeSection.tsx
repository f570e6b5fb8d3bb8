import { t } from "@lingui/core/macro";
import { Trans } from "@lingui/react/macro";
import { observer } from "mobx-react-lite";
import { Avatar } from "@/avatars/Avatar";
import { UserStore } from "@/stores/users/UserStore";
import styles from "./ChannelWelcomeSection.module.css";

/** Shown above the first message of the personal notes. */
export const PersonalNotesWelcomeSection = observer(function PersonalNotesWelcomeSection() {
  const user = UserStore.currentUser;
  return (
    user && (
      <div className={styles.welcome}>
        <Avatar user={user} size={80} />
        <h2 className={styles.heading}>
          <Trans>Personal Notes</Trans>
        </h2>
        <svg
          width="120"
          height="8"
          viewBox="0 0 120 8"
          role="img"
          aria-label={t`Decorative divider`}
          className={styles.wave}
        >
          <path d="M1 4q7-6 14.75 0t14.75 0t14.75 0t14.75 0t14.75 0t14.75 0t14.75 0t14.75 0" />
        </svg>
        <p className={styles.description}>
          <Trans>Your private space for thoughts and reminders</Trans>
        </p>
      </div>
    )
  );
});
