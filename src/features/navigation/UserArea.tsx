import { useLingui } from "@lingui/react/macro";
import { GearSixIcon } from "@phosphor-icons/react/dist/csr/GearSix";
import { SignOutIcon } from "@phosphor-icons/react/dist/csr/SignOut";
import { observer } from "mobx-react-lite";
import { PresenceAvatar } from "@/avatars/PresenceAvatar";
import { getStatusLabel } from "@/core/constants";
import { AuthService } from "@/gateway/AuthService";
import { openUserSettings } from "@/open";
import { PresenceStore } from "@/stores/presence/PresenceStore";
import { UserStore } from "@/stores/users/UserStore";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import styles from "./UserArea.module.css";

/** The signed-in user, below the lists. */
export const UserArea = observer(function UserArea() {
  const { t, i18n } = useLingui();
  const user = UserStore.currentUser;
  if (!user) return null;

  return (
    <section className={styles.area} aria-label={t`Your account`}>
      <PresenceAvatar user={user} size={32} />
      <div className={styles.text}>
        <div className={styles.name}>{user.displayName}</div>
        <div className={styles.status}>
          {PresenceStore.getCustomStatus(user.id)?.text || getStatusLabel(i18n, PresenceStore.getStatus(user.id))}
        </div>
      </div>
      <Tooltip text={t`User Settings`}>
        <button
          type="button"
          className={styles.button}
          onMouseEnter={openUserSettings.preload}
          onFocus={openUserSettings.preload}
          onClick={() => void openUserSettings()}
        >
          <GearSixIcon size={20} weight="fill" />
        </button>
      </Tooltip>
      <Tooltip text={t`Log Out`}>
        <button type="button" className={styles.button} onClick={() => void AuthService.logout()}>
          <SignOutIcon size={20} />
        </button>
      </Tooltip>
    </section>
  );
});
