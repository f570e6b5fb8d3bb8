/*
 * Shows an embedded video in two stages: a thumbnail with buttons to play it or open its page,
 * then the site's player in an iframe. Playing sets `isPlaying`, and nothing here sets it back, so
 * the thumbnail returns only when the component is mounted anew.
 */
import { useLingui } from "@lingui/react/macro";
import { ArrowSquareOutIcon } from "@phosphor-icons/react/dist/csr/ArrowSquareOut";
import { PlayIcon } from "@phosphor-icons/react/dist/csr/Play";
import { useState } from "react";
import { buildMediaUrl } from "@/core/api/mediaUrls";
import type { Embed } from "@/core/wire/messages";
import { followLink } from "@/open/links";
import { classes } from "@/uikit/styles/classes";
import { MediaImage } from "../MediaImage";
import { getVideoSiteSize } from "../mediaSize";
import styles from "../views/MediaView.module.css";
import { getVideoSiteFrameUrl } from "./embeds";

/** A video from the one site whose player may be framed. Nothing is requested from there until the user plays it. */
export function EmbedVideoSite({ embed }: { embed: Embed }) {
  const { t } = useLingui();
  const [isPlaying, setIsPlaying] = useState(false);
  const { video, thumbnail, title, url } = embed;
  // The hooks must stay above this return. Only a proxied thumbnail will do, since loading it from
  // its own address could contact the site before the user plays the video.
  if (!video || !thumbnail?.proxy_url) return null;
  const { width, height } = getVideoSiteSize(video);
  // Without a frame address there is no play button, and the thumbnail stays, with a button to the
  // page if the embed has a `url`.
  const frameUrl = getVideoSiteFrameUrl(embed);
  // Only the width and the ratio are set, so the height follows the width: 400 by 225 becomes 200
  // by 112.5 if the frame is narrowed to half.
  return (
    <div className={classes(styles.frame, styles.centered)} style={{ width, aspectRatio: `${width} / ${height}` }}>
      {isPlaying && frameUrl ? (
        <iframe
          src={frameUrl}
          title={title || t`YouTube video`}
          allow="autoplay; fullscreen"
          sandbox="allow-forms allow-modals allow-popups allow-popups-to-escape-sandbox allow-same-origin allow-scripts"
          className={styles.fill}
        />
      ) : (
        <>
          <MediaImage
            src={buildMediaUrl(thumbnail.proxy_url)}
            alt={title || t`Video thumbnail`}
            placeholder={thumbnail.placeholder}
          />
          {frameUrl && (
            <button
              type="button"
              className={styles.wholePlay}
              aria-label={t`Play video`}
              onClick={() => setIsPlaying(true)}
            >
              <PlayIcon size={28} weight="fill" />
            </button>
          )}
          {url && (
            <button
              type="button"
              className={styles.circle}
              aria-label={t`Open in new tab`}
              onClick={() => followLink(url)}
            >
              <ArrowSquareOutIcon size={24} />
            </button>
          )}
        </>
      )}
    </div>
  );
}
