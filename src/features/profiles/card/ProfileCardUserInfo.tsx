import type { ReactNode } from "react";
import { UserProfileBadges } from "@/avatars/UserProfileBadges";
import { UserTag } from "@/avatars/UserTag";
import type { ProfileLook } from "./getProfileLook";
import styles from "./ProfileCard.module.css";
import { ProfileDataWarning } from "./ProfileDataWarning";

export interface ProfileCardUserInfoProps {
  look: ProfileLook;
  isWebhook?: boolean;
  /** Shows the warning that the profile could not be fetched. */
  isIncomplete?: boolean;
  onNameClick?: () => void;
  /** Buttons beside the name. */
  actions?: ReactNode;
  /** A button beside the tag. */
  tagAction?: ReactNode;
}

/** Name, tag, pronouns and badges. */
export function ProfileCardUserInfo({
  look,
  isWebhook,
  isIncomplete,
  onNameClick,
  actions,
  tagAction,
}: ProfileCardUserInfoProps) {
  const { user, profile, name, pronouns } = look;
  const pressable = (text: string) =>
    onNameClick ? (
      <button type="button" data-small={text === name || undefined} className={styles.link} onClick={onNameClick}>
        {text}
      </button>
    ) : (
      <bdi>{text}</bdi>
    );
  return (
    <div>
      <div className={styles.nameRow}>
        <div className={styles.name}>{pressable(name)}</div>
        {(user.bot || isWebhook) && <UserTag system={user.system} size="lg" />}
        {actions}
      </div>
      {!isWebhook && (
        <>
          <div className={styles.second}>
            {pressable(user.tag)}
            {tagAction}
            {pronouns && <span>· {pronouns}</span>}
          </div>
          <UserProfileBadges user={user} profile={profile} warning={isIncomplete && <ProfileDataWarning />} />
        </>
      )}
    </div>
  );
}
