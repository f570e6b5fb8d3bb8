import { observer } from "mobx-react-lite";
import { type CSSProperties, useState } from "react";
import { DEFAULT_AVATAR_COLORS, getDefaultAvatarIndex } from "@/core/imageUrls";
import { WindowStore } from "@/core/WindowStore";
import { classes } from "@/uikit/classes";
import { useImageLoaded } from "@/uikit/preloadImage";
import styles from "./Picture.module.css";

interface PictureProps {
  /** Whose picture it is. It gives those without one their colour. */
  id: string;
  initials: string;
  url: string | null;
  /** Moves under the pointer, once it is loaded. */
  animatedUrl?: string | null;
  /** Moves all the time. */
  forceAnimate?: boolean;
  size: number;
  className?: string;
  style?: CSSProperties;
}

/** What a person or community has uploaded, or else their initials. */
export const Picture = observer(function Picture({
  id,
  initials,
  url,
  animatedUrl,
  forceAnimate = false,
  size,
  className,
  style,
}: PictureProps) {
  const [isHovered, setIsHovered] = useState(false);
  const [failedUrl, setFailedUrl] = useState<string | null>(null);
  const canMove = Boolean(animatedUrl) && animatedUrl !== url;
  const wantsToMove = canMove && (isHovered || forceAnimate);
  const isMoving = useImageLoaded(wantsToMove ? animatedUrl : null) && WindowStore.focused && WindowStore.visible;
  const isPlain = !url || url === failedUrl;
  const letters = initials.slice(0, 3);

  return (
    <span
      className={classes(styles.picture, isPlain && styles.plain, className)}
      style={
        {
          ...style,
          "--size": `${size}px`,
          "--tint": DEFAULT_AVATAR_COLORS[getDefaultAvatarIndex(id)],
          fontSize: (size * 0.42) / Math.max(1, letters.length * 0.75),
        } as CSSProperties
      }
      onPointerEnter={canMove ? () => setIsHovered(true) : undefined}
      onPointerLeave={canMove ? () => setIsHovered(false) : undefined}
    >
      {isPlain ? (
        <span aria-hidden="true">{letters}</span>
      ) : (
        <img
          src={isMoving ? animatedUrl! : url}
          alt=""
          draggable={false}
          className={styles.image}
          onError={() => setFailedUrl(url)}
        />
      )}
    </span>
  );
});
