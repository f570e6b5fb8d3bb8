import { useLingui } from "@lingui/react/macro";
import type { ComponentProps } from "react";
import { isOfflineStatus, type StatusType } from "@/core/api/constants";
import { getStatusLabel } from "@/core/api/getStatusLabel";
import { classes } from "@/uikit/styles/classes";
import styles from "./BaseAvatar.module.css";
import { getInitial } from "./initials";
import { Picture } from "./Picture";
import { StatusBadge } from "./StatusBadge";
import { getStatusBadgeGeometry } from "./statusBadgeGeometry";

export interface AvatarLook {
  /** Edge length in pixels. Avatars of 16 px and less have no badge. */
  size: number;
  status?: StatusType | null;
  isMobileStatus?: boolean;
  isTyping?: boolean;
  /** Whether offline users have a badge. True by default. */
  showOffline?: boolean;
  forceAnimate?: boolean;
  disableStatusTooltip?: boolean;
}

interface BaseAvatarProps extends AvatarLook, Omit<ComponentProps<"span">, "children"> {
  userId: string;
  /** The user's name, for the initial and for screen readers. */
  name: string;
  avatarUrl: string | null;
  hoverAvatarUrl?: string | null;
}

/** A round picture with a hole for the status badge. */
export function BaseAvatar({
  size,
  status,
  isMobileStatus = false,
  isTyping = false,
  showOffline = true,
  forceAnimate,
  disableStatusTooltip,
  userId,
  name,
  avatarUrl,
  hoverAvatarUrl,
  className,
  style,
  ...rest
}: BaseAvatarProps) {
  const { t, i18n } = useLingui();
  const shape = isTyping ? "typing" : isMobileStatus && status === "online" ? "phone" : "dot";
  const hasBadge = isTyping || (status && (showOffline || !isOfflineStatus(status)));
  const badge = hasBadge ? getStatusBadgeGeometry(size, shape) : null;

  return (
    <span
      role="img"
      aria-label={status ? `${name}, ${getStatusLabel(i18n, status)}` : name}
      aria-description={isTyping ? t`Typing indicator` : undefined}
      {...rest}
      className={classes(styles.avatar, className)}
      style={{ ...style, width: size, height: size }}
    >
      <Picture
        id={userId}
        initials={getInitial(name)}
        url={avatarUrl}
        animatedUrl={hoverAvatarUrl}
        forceAnimate={forceAnimate}
        size={size}
        className={styles.picture}
        style={{ clipPath: badge?.clipPath }}
      />
      {badge && (
        <StatusBadge
          geometry={badge}
          shape={shape}
          status={status ?? "offline"}
          disableTooltip={disableStatusTooltip}
        />
      )}
    </span>
  );
}
