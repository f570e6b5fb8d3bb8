import type { ReactNode } from "react";
import { Avatar } from "@/avatars/Avatar";
import { PresenceAvatar } from "@/avatars/PresenceAvatar";
import { classes } from "@/uikit/styles/classes";
import type { ProfileLook } from "./getProfileLook";
import styles from "./ProfileCard.module.css";

interface ProfileCardBannerProps {
  look: ProfileLook;
  /** The size for the profile dialog. */
  isLarge?: boolean;
  disablePresence?: boolean;
  onAvatarClick?: () => void;
  /** Shown beside the avatar. */
  children?: ReactNode;
}

/** The top of a profile: the banner, with the avatar on its lower edge. */
export function ProfileCardBanner({ look, isLarge, disablePresence, onAvatarClick, children }: ProfileCardBannerProps) {
  const Picture = disablePresence ? Avatar : PresenceAvatar;
  const avatar = <Picture {...look.avatar} size={isLarge ? 120 : 80} />;
  const backgroundImage = look.bannerUrl ? `url(${JSON.stringify(look.bannerUrl)})` : undefined;
  return (
    <header className={classes(styles.header, isLarge && styles.large)}>
      <div className={styles.banner} style={{ backgroundColor: look.accentColor, backgroundImage }} />
      {onAvatarClick ? (
        <button type="button" className={styles.avatar} onClick={onAvatarClick}>
          {avatar}
        </button>
      ) : (
        <div className={styles.avatar}>{avatar}</div>
      )}
      <div className={styles.beside}>{children}</div>
    </header>
  );
}
