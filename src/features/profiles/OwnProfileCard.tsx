import { t } from "@lingui/core/macro";
import { CopyIcon } from "@phosphor-icons/react/dist/csr/Copy";
import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { CustomStatusDisplay } from "@/avatars/CustomStatusDisplay";
import { buildPreviewProfile } from "@/stores/users/buildPreviewProfile";
import { UserProfileStore } from "@/stores/users/UserProfileStore";
import { UserStore } from "@/stores/users/UserStore";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import { copyToClipboard } from "@/uikit/util/copyToClipboard";
import { editCustomStatus } from "./editCustomStatus";
import styles from "./OwnProfileCard.module.css";
import { ProfileCard } from "./ProfileCard";

interface OwnProfileCardProps {
  onAvatarClick?: () => void;
  children?: ReactNode;
}

/** What others see of the signed-in user, with the way to say something else. */
export const OwnProfileCard = observer(function OwnProfileCard({ onAvatarClick, children }: OwnProfileCardProps) {
  const user = UserStore.currentUser;
  if (!user) return null;

  return (
    <ProfileCard
      user={user}
      profile={UserProfileStore.getProfile(user.id) ?? buildPreviewProfile(user)}
      status={
        <span className={styles.status}>
          <CustomStatusDisplay userId={user.id} maxLines={2} onEdit={editCustomStatus} />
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
      onAvatarClick={onAvatarClick}
    >
      {children}
    </ProfileCard>
  );
});
