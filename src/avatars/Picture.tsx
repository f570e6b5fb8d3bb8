import { observer } from "mobx-react-lite";
import { type ComponentProps, type CSSProperties, useCallback } from "react";
import { DEFAULT_AVATAR_COLORS, getDefaultAvatarIndex } from "@/core/api/imageUrls";
import { WindowStore } from "@/core/window/WindowStore";
import { useLoadFailure } from "@/gateway/useLoadFailure";
import { useHover } from "@/uikit/hooks/useHover";
import { classes } from "@/uikit/styles/classes";
import { useImageLoaded } from "@/uikit/util/preloadImage";
import { getInitialsLengthClass } from "./initials";
import styles from "./Picture.module.css";

interface PictureProps {
  /** The id of the user, group or guild. It decides the background colour behind initials. */
  id: string;
  initials: string;
  url: string | null;
  /** Shown once it is loaded, while the pointer is on the picture or on the message around it. */
  animatedUrl?: string | null;
  /** Shows `animatedUrl` even if the pointer isn't on the picture. */
  forceAnimate?: boolean;
  size: number;
  className?: string;
  style?: CSSProperties;
}

/** The picture of a user, group or community, or else its initials. */
export function Picture({ id, initials, url, animatedUrl, forceAnimate, size, className, style }: PictureProps) {
  const [hasFailed, handleError] = useLoadFailure(url);
  const showsInitials = !url || hasFailed;

  const image = { alt: "", draggable: false, className: styles.image, onError: handleError };

  return (
    <span
      className={classes(styles.picture, showsInitials && styles.plain, className)}
      data-initials-length={showsInitials ? getInitialsLengthClass(initials) : undefined}
      style={
        {
          ...style,
          "--size": `${size}px`,
          "--tint": DEFAULT_AVATAR_COLORS[getDefaultAvatarIndex(id)],
          fontSize: (size * 0.42) / Math.max(1, Math.min(initials.length * 0.75, 2.25)),
        } as CSSProperties
      }
    >
      {showsInitials ? (
        <span aria-hidden="true">{initials}</span>
      ) : animatedUrl && animatedUrl !== url ? (
        <MovingImage {...image} src={url} animatedUrl={animatedUrl} forceAnimate={forceAnimate} />
      ) : (
        <img {...image} alt="" src={url} />
      )}
    </span>
  );
}

interface MovingImageProps extends ComponentProps<"img"> {
  animatedUrl: string;
  forceAnimate: boolean | undefined;
}

/** A separate component, so that only animated pictures observe the pointer and the window. */
const MovingImage = observer(function MovingImage({ src, animatedUrl, forceAnimate, ...rest }: MovingImageProps) {
  const [hoverRef, isHovered] = useHover();
  // The picture of a message's author moves while the pointer is anywhere on that message.
  const ref = useCallback((image: Element | null) => hoverRef(image?.closest("article") ?? image), [hoverRef]);
  const isLoaded = useImageLoaded(isHovered || forceAnimate ? animatedUrl : null);
  const isMoving = isLoaded && WindowStore.isWatched;
  return <img {...rest} alt="" src={isMoving ? animatedUrl : src} ref={ref} />;
});
