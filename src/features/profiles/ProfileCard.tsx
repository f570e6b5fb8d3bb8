import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { UserTag } from "@/avatars/UserTag";
import { AccessibilityStore } from "@/core/settings/AccessibilityStore";
import { WindowStore } from "@/core/window/WindowStore";
import type { UserProfileRecord } from "@/stores/users/UserProfileRecord";
import type { UserRecord } from "@/stores/users/UserRecord";
import { ProfileBioSection } from "./ProfileBioSection";
import styles from "./ProfileCard.module.css";
import { ProfileCardBanner } from "./ProfileCardBanner";
import { UserProfileBadges } from "./UserProfileBadges";

interface ProfileCardProps {
  user: UserRecord;
  profile: UserProfileRecord;
  /** What the person says at the moment. */
  status?: ReactNode;
  onAvatarClick?: () => void;
  /** Stands beside the name that no two people share. */
  tagAction?: ReactNode;
  children?: ReactNode;
}

/** A profile in short. */
export const ProfileCard = observer(function ProfileCard({
  user,
  profile,
  status,
  onAvatarClick,
  tagAction,
  children,
}: ProfileCardProps) {
  const { bio, pronouns, accent_color: accentColor, banner } = profile.getEffectiveProfile();
  const isMoving = WindowStore.focused && WindowStore.visible && !AccessibilityStore.useReducedMotion;
  return (
    <>
      <ProfileCardBanner {...{ user, accentColor, banner, isMoving, onAvatarClick }}>{status}</ProfileCardBanner>
      <div className={styles.body}>
        <div>
          <div className={styles.name}>
            {user.displayName} {user.bot && <UserTag system={user.system} />}
          </div>
          <div className={styles.second}>
            {user.tag}
            {tagAction}
            {pronouns && <span>· {pronouns}</span>}
          </div>
          <UserProfileBadges user={user} profile={profile} />
        </div>
        <ProfileBioSection bio={bio} />
        {children}
      </div>
    </>
  );
});
