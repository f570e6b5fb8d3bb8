import type { CSSProperties, ReactNode } from "react";
import { PresenceAvatar } from "@/avatars/PresenceAvatar";
import { colorToHex } from "@/core/ColorUtils";
import { DEFAULT_ACCENT_COLOR } from "@/core/constants";
import { getUserBannerUrl } from "@/core/imageUrls";
import type { UserRecord } from "@/stores/users/UserRecord";
import styles from "./ProfileCard.module.css";

interface ProfileCardBannerProps {
  user: UserRecord;
  accentColor: number | null | undefined;
  banner: string | null | undefined;
  /** Lets what can move do so without a pointer over it. */
  isMoving?: boolean;
  /** Stands beside the picture. */
  children?: ReactNode;
}

/** The upper end of a profile: a colour or picture of the person's choice, and they themselves on its edge. */
export function ProfileCardBanner({ user, accentColor, banner, isMoving, children }: ProfileCardBannerProps) {
  const color = accentColor == null ? DEFAULT_ACCENT_COLOR : colorToHex(accentColor);
  const url = getUserBannerUrl({ id: user.id, banner }, isMoving, 600);
  return (
    <header className={styles.header}>
      <div
        className={styles.banner}
        style={{ "--accent": color, backgroundImage: url ? `url("${url}")` : undefined } as CSSProperties}
      />
      <PresenceAvatar user={user} size={80} forceAnimate={isMoving} className={styles.avatar} />
      <div className={styles.beside}>{children}</div>
    </header>
  );
}
