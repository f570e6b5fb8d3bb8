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
export function Picture({ id, initials, url, animatedUrl, forceAnimate, size, className, style }: PictureProps) {
  const [hasFailed, handleError] = useLoadFailure(url);
  const isPlain = !url || hasFailed;

  const image = { alt: "", draggable: false, className: styles.image, onError: handleError };

  return (
    <span
      className={classes(styles.picture, isPlain && styles.plain, className)}
      data-initials-length={isPlain ? getInitialsLengthClass(initials) : undefined}
      style={
        {
          ...style,
          "--size": `${size}px`,
          "--tint": DEFAULT_AVATAR_COLORS[getDefaultAvatarIndex(id)],
          fontSize: (size * 0.42) / Math.max(1, Math.min(initials.length * 0.75, 2.25)),
        } as CSSProperties
      }
    >
      {isPlain ? (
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

/** Most pictures stand still: only these few need to know of the pointer and the window. */
const MovingImage = observer(function MovingImage({ src, animatedUrl, forceAnimate, ...rest }: MovingImageProps) {
  const [hoverRef, isHovered] = useHover();
  // The picture of a message's author moves while the pointer is anywhere on that message.
  const ref = useCallback((image: Element | null) => hoverRef(image?.closest("article") ?? image), [hoverRef]);
  const isLoaded = useImageLoaded(isHovered || forceAnimate ? animatedUrl : null);
  const isMoving = isLoaded && WindowStore.isWatched;
  return <img {...rest} alt="" src={isMoving ? animatedUrl : src} ref={ref} />;
});
