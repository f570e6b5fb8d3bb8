import { t } from "@lingui/core/macro";
import { CopyIcon } from "@phosphor-icons/react/dist/csr/Copy";
import { observer } from "mobx-react-lite";
import { CustomStatusDisplay } from "@/avatars/CustomStatusDisplay";
import { openCustomStatus } from "@/open";
import { buildPreviewProfile } from "@/stores/users/buildPreviewProfile";
import { UserProfileStore } from "@/stores/users/UserProfileStore";
import { UserStore } from "@/stores/users/UserStore";
import { copyToClipboard } from "@/uikit/copyToClipboard";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import styles from "./OwnProfileCard.module.css";
import { ProfileCard } from "./ProfileCard";

/** What others see of the signed-in user, with the way to say something else. */
export const OwnProfileCard = observer(function OwnProfileCard() {
  const user = UserStore.currentUser;
  if (!user) return null;

  return (
    <ProfileCard
      user={user}
      profile={UserProfileStore.getProfile(user.id) ?? buildPreviewProfile(user)}
      status={
        <span className={styles.status}>
          <CustomStatusDisplay userId={user.id} maxLines={2} onEdit={() => void openCustomStatus()} />
        </span>
      }
      tagAction={
        <Tooltip text={t`Copy Username`}>
          <button
            type="button"
            aria-label={t`Copy Username`}
            className={styles.copy}
            onClick={() => void copyToClipboard(user.tag)}
          >
            <CopyIcon size={14} />
          </button>
        </Tooltip>
      }
    />
  );
});
