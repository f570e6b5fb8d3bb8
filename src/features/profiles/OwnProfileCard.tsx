import { t } from "@lingui/core/macro";
import { CopyIcon } from "@phosphor-icons/react/dist/csr/Copy";
import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { openUserProfile } from "@/open/people";
import { buildPreviewProfile } from "@/stores/users/buildPreviewProfile";
import { UserStore } from "@/stores/users/UserStore";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import { copyToClipboard } from "@/uikit/util/copyToClipboard";
import { getProfileLook } from "./card/getProfileLook";
import { ProfileBioSection } from "./card/ProfileBioSection";
import { ProfileCard } from "./card/ProfileCard";
import styles from "./card/ProfileCard.module.css";
import { ProfileStatus } from "./card/ProfileStatus";

interface OwnProfileCardProps {
  /** By default, a press on the avatar opens the full profile. */
  onAvatarClick?: () => void;
  children?: ReactNode;
}

/** The card of the user's own profile, where they can edit their custom status. */
export const OwnProfileCard = observer(function OwnProfileCard({ onAvatarClick, children }: OwnProfileCardProps) {
  const user = UserStore.currentUser;
  if (!user) return null;
  const look = getProfileLook(user, buildPreviewProfile(user), {}, 600);

  return (
    <ProfileCard
      look={look}
      status={<ProfileStatus look={look} />}
      tagAction={
        <Tooltip text={t`Copy Username`}>
          <button type="button" className={styles.action} onClick={() => void copyToClipboard(user.tag)}>
            <CopyIcon size={14} />
          </button>
        </Tooltip>
      }
      onAvatarClick={onAvatarClick ?? (() => openUserProfile(user.id))}
    >
      <ProfileBioSection bio={look.bio} />
      {children}
    </ProfileCard>
  );
});
