import type { ReactNode } from "react";
import { Avatar } from "@/avatars/Avatar";
import { PresenceAvatar } from "@/avatars/PresenceAvatar";
import { classes } from "@/uikit/styles/classes";
import type { ProfileLook } from "./getProfileLook";
import styles from "./ProfileCard.module.css";

interface ProfileCardBannerProps {
  look: ProfileLook;
  /** The dialog's form. */
  isLarge?: boolean;
  disablePresence?: boolean;
  onAvatarClick?: () => void;
  /** Stands beside the picture. */
  children?: ReactNode;
}

/** The upper end of a profile: a colour or picture of the person's choice, and they themselves on its edge. */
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
