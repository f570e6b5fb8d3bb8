import { i18n } from "@lingui/core";
import { t } from "@lingui/core/macro";
import { GearSixIcon } from "@phosphor-icons/react/dist/csr/GearSix";
import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { CustomStatusDisplay } from "@/avatars/CustomStatusDisplay";
import { PresenceAvatar } from "@/avatars/PresenceAvatar";
import { getStatusLabel } from "@/core/api/getStatusLabel";
import { openSettingsMenu, openUserSettings } from "@/open/settings";
import { PresenceStore } from "@/stores/presence/PresenceStore";
import { UserStore } from "@/stores/users/UserStore";
import { KeybindTooltipContent } from "@/uikit/keybinds/KeybindTooltipContent";
import { Popout } from "@/uikit/popouts/Popout";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import styles from "./UserArea.module.css";

interface UserAreaProps {
  popout: ReactNode;
  /** Shown above the user's row. */
  voicePanel: ReactNode;
  /** Shown before the settings button. */
  buttons: ReactNode;
}

/** The signed-in user, below the lists. A click opens the account popout. */
export const UserArea = observer(function UserArea({ popout, voicePanel, buttons }: UserAreaProps) {
  const user = UserStore.currentUser;
  if (!user) return null;

  return (
    <section className={styles.area} aria-label={t`Your account`}>
      {voicePanel}
      <div className={styles.row}>
        <Popout
          uniqueId="user-area"
          position="top-start"
          offsetMainAxis={14}
          ariaLabel={t`Your account`}
          render={() => popout}
        >
          <button type="button" className={styles.user}>
            <PresenceAvatar user={user} size={36} />
            <span className={styles.text}>
              <span dir="auto" className={styles.name}>
                {user.displayName}
              </span>
              <span className={styles.lines}>
                <span dir="auto" className={styles.line}>
                  {PresenceStore.getCustomStatus(user.id) ? (
                    <CustomStatusDisplay userId={user.id} />
                  ) : (
                    getStatusLabel(i18n, PresenceStore.getStatus(user.id))
                  )}
                </span>
                <span dir="auto" className={styles.line} aria-hidden="true">
                  {user.tag}
                </span>
              </span>
            </span>
          </button>
        </Popout>
        {buttons}
        <Tooltip text={<KeybindTooltipContent label={t`User Settings`} action="toggle_settings" />}>
          <button
            type="button"
            className={styles.button}
            aria-label={t`User Settings`}
            onClick={() => void openUserSettings()}
            onContextMenu={(event) => void openSettingsMenu(event)}
          >
            <GearSixIcon size={18} weight="fill" />
          </button>
        </Tooltip>
      </div>
    </section>
  );
});
