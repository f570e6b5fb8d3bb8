import type { CSSProperties, ReactNode } from "react";
import { PresenceAvatar } from "@/avatars/PresenceAvatar";
import { DEFAULT_ACCENT_COLOR } from "@/core/api/constants";
import { getUserBannerUrl } from "@/core/api/imageUrls";
import { colorToHex } from "@/core/util/ColorUtils";
import type { UserRecord } from "@/stores/users/UserRecord";
import styles from "./ProfileCard.module.css";

interface ProfileCardBannerProps {
  user: UserRecord;
  accentColor: number | null | undefined;
  banner: string | null | undefined;
  /** Lets what can move do so without a pointer over it. */
  isMoving?: boolean;
  onAvatarClick?: () => void;
  /** Stands beside the picture. */
  children?: ReactNode;
}

/** The upper end of a profile: a colour or picture of the person's choice, and they themselves on its edge. */
export function ProfileCardBanner({
  user,
  accentColor,
  banner,
  isMoving,
  onAvatarClick,
  children,
}: ProfileCardBannerProps) {
  const color = accentColor == null ? DEFAULT_ACCENT_COLOR : colorToHex(accentColor);
  const url = getUserBannerUrl({ id: user.id, banner }, isMoving, 600);
  const avatar = <PresenceAvatar user={user} size={80} forceAnimate={isMoving} />;
  return (
    <header className={styles.header}>
      <div
        className={styles.banner}
        style={{ "--accent": color, backgroundImage: url ? `url("${url}")` : undefined } as CSSProperties}
      />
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
