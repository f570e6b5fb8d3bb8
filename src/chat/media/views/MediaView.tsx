import { observer } from "mobx-react-lite";
import { useState } from "react";
import { AccessibilityStore } from "@/core/settings/AccessibilityStore";
import { openMediaViewer } from "@/open/media";
import { classes } from "@/uikit/styles/classes";
import { onDemand } from "@/uikit/util/onDemand";
import { getMediaMenuHandler } from "../actions/getMediaMenuHandler";
import { getNSFWMediaGate } from "../gate/getNSFWMediaGate";
import { NSFWBlurOverlay } from "../gate/NSFWBlurOverlay";
import { MediaImage } from "../MediaImage";
import type { MediaProps } from "../MediaItem";
import type { Size } from "../mediaSize";
import { EmbedGifv } from "./EmbedGifv";
import { EmbedImage } from "./EmbedImage";
import { EmbedVideo } from "./EmbedVideo";
import styles from "./MediaView.module.css";

const MediaButtons = onDemand(() => import("../actions/MediaButtons"));

/** In pixels. In a box with a smaller width or height, the buttons and the badge would hide the picture. */
const MIN_OVERLAY_SIZE = 120;

interface MediaViewProps extends MediaProps {
  size: Size;
  /** Whether the view fills a cell of a mosaic. `size` then only says how large a picture to fetch. */
  isTile?: boolean;
  /** Opens the viewer, by default on this item alone. */
  onOpen?: () => void;
}

/** A picture, GIF or video in its final box, with its buttons and menu, or the age gate's notice in its place. */
export const MediaView = observer(function MediaView({ size, isTile = false, onOpen, ...props }: MediaViewProps) {
  const { item, message } = props;
  const [isHovered, setIsHovered] = useState(false);
  // The buttons are mounted on the first hover or focus. From then on, the style sheet shows and hides them.
  const [hasInteracted, setHasInteracted] = useState(false);
  const gateReason = getNSFWMediaGate(item);
  const className = classes(styles.frame, isTile && styles.tile);
  const style = isTile ? undefined : { width: size.width, aspectRatio: `${size.width} / ${size.height}` };

  if (gateReason) {
    return (
      <div className={classes(className, styles.gated)} style={style}>
        <MediaImage alt="" placeholder={item.placeholder} />
        <NSFWBlurOverlay reason={gateReason} />
      </div>
    );
  }

  const isGif = item.type === "gif" || item.type === "gifv";
  const isSmall = !isTile && Math.min(size.width, size.height) < MIN_OVERLAY_SIZE;
  const view = { item, size, onOpen: onOpen ?? (() => void openMediaViewer([item], 0, { message })) };
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: focus and the menu key come from the button inside
    <div
      className={className}
      style={style}
      // React sends no `pointerenter` to an element that moves under a resting pointer when its neighbour is deleted.
      onPointerOver={({ pointerType }) => {
        if (pointerType === "touch") return;
        setIsHovered(true);
        setHasInteracted(true);
      }}
      onPointerLeave={() => setIsHovered(false)}
      onFocus={() => setHasInteracted(true)}
      onContextMenu={getMediaMenuHandler(props)}
    >
      {item.type === "video" ? (
        <EmbedVideo key={item.src} {...view} isTile={isTile} />
      ) : item.type === "gifv" ? (
        <EmbedGifv {...view} isHovered={isHovered} />
      ) : (
        <EmbedImage {...view} isHovered={isHovered} />
      )}
      {isGif && !isSmall && AccessibilityStore.showGifIndicator && (
        <span className={styles.gif} aria-hidden>
          GIF
        </span>
      )}
      {hasInteracted && (!isSmall || isGif) && (
        <div className={classes(styles.buttons, styles.onHover)}>
          <MediaButtons {...props} isFavoriteOnly={isSmall} />
        </div>
      )}
    </div>
  );
});
