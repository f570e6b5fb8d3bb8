import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { BaseAvatar } from "@/avatars/BaseAvatar";
import { getUserAvatarUrl } from "@/core/api/imageUrls";
import { Link } from "@/router/Link";
import { UserStore } from "@/stores/users/UserStore";
import styles from "./Consent.module.css";

/** The signed-in user, who is asked for consent. Has its full height before the user has loaded, so no button moves. */
export const ConsentAccount = observer(function ConsentAccount({ switchPath }: { switchPath: string }) {
  const user = UserStore.currentUser;
  return (
    <div className={styles.account}>
      {user && (
        <>
          <BaseAvatar size={32} userId={user.id} name={user.displayName} avatarUrl={getUserAvatarUrl(user)} />
          <div className={styles.grow}>
            <p className={styles.hint}>{t`Signed in as`}</p>
            <p>
              <bdi className={styles.subtitle}>{user.displayName}</bdi> <bdi className={styles.hint}>{user.tag}</bdi>
            </p>
          </div>
          <Link data-small to={switchPath}>{t`Switch account`}</Link>
        </>
      )}
    </div>
  );
});
