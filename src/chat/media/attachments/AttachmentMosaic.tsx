import { observer } from "mobx-react-lite";
import { useState } from "react";
import { useSpoilerReveal } from "@/chat/markdown/SpoilerReveal";
import { openMediaViewer } from "@/open/media";
import { getNSFWMediaGate } from "../gate/getNSFWMediaGate";
import type { MediaItem, MediaProps } from "../MediaItem";
import { fitInto, getAttachmentMediaBox, getDisplaySize, getNaturalSize } from "../mediaSize";
import { SpoilerOverlay } from "../SpoilerOverlay";
import { MediaView } from "../views/MediaView";
import styles from "./AttachmentMosaic.module.css";

interface AttachmentMosaicProps extends Omit<MediaProps, "item"> {
  items: readonly MediaItem[];
}

const keyOf = (item: MediaItem) => item.attachmentId ?? item.embedIndex;

/** A message's pictures and videos: a single one with its own aspect ratio, several as the tiles of a mosaic. */
export const AttachmentMosaic = observer(function AttachmentMosaic({ items, ...props }: AttachmentMosaicProps) {
  const { message } = props;
  const [revealed, setRevealed] = useState<readonly unknown[]>([]);
  const { autoRevealed } = useSpoilerReveal(
    items.some(({ isSpoiler }) => isSpoiler),
    message.channelId,
  );
  const isCovered = (item: MediaItem) => Boolean(item.isSpoiler) && !autoRevealed && !revealed.includes(keyOf(item));
  const isTile = items.length > 1;

  // The viewer's arrows and thumbnails must not show what is covered here.
  function open(item: MediaItem) {
    const visible = items.filter((each) => !isCovered(each) && !getNSFWMediaGate(each));
    void openMediaViewer(visible, visible.indexOf(item), { message });
  }

  // A tile's picture is fetched at most twice as wide as the box, and never enlarged. The size is halved here, because
  // `getScaledUrl` doubles it.
  function getSize(item: MediaItem) {
    if (!isTile) return getDisplaySize(item, message);
    const { width, height } = fitInto(
      { width: 2 * getAttachmentMediaBox(message).width, height: Infinity },
      getNaturalSize(item),
    );
    return { width: width / 2, height: height / 2 };
  }

  const views = items.map((item) => {
    const view = (
      <MediaView
        key={keyOf(item)}
        item={item}
        size={getSize(item)}
        isTile={isTile}
        onOpen={() => open(item)}
        {...props}
      />
    );
    if (!item.isSpoiler) return view;
    return (
      <SpoilerOverlay
        key={keyOf(item)}
        hidden={isCovered(item)}
        onReveal={() => setRevealed([...revealed, keyOf(item)])}
        className={isTile ? styles.spoiler : undefined}
      >
        {view}
      </SpoilerOverlay>
    );
  });
  if (!isTile) return views;
  return (
    <div className={styles.mosaic} data-count={items.length}>
      {views}
    </div>
  );
});
