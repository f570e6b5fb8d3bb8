import { observer } from "mobx-react-lite";
import { UserSettingsStore } from "@/core/settings/UserSettingsStore";
import type { Embed, EmbedMedia } from "@/core/wire/messages";
import { EmbedLink } from "./EmbedLink";
import styles from "./EmbedMediaView.module.css";
import { MediaImage } from "./MediaImage";
import { getEmbedMediaDimensions, getScaledUrl, isValidEmbedMedia, type Size } from "./mediaSize";

const isGif = ({ content_type, url, flags }: EmbedMedia) =>
  content_type === "image/gif" || /\.gif$/i.test(url) || (flags & 32) !== 0;

/** What there is to look at in a preview: a video, else its picture. */
export const EmbedMediaView = observer(function EmbedMediaView({ embed }: { embed: Embed }) {
  const { type, url, title, video, image, thumbnail, audio } = embed;
  if (audio?.proxy_url)
    return (
      // biome-ignore lint/a11y/useMediaCaption: previews come without captions
      <audio src={audio.proxy_url} controls preload="none" aria-label={title} className={styles.audio} />
    );
  const picture = isValidEmbedMedia(image) ? image : isValidEmbedMedia(thumbnail) ? thumbnail : undefined;
  const shown = isValidEmbedMedia(video) ? video : picture;
  if (!shown) return null;
  const size = getEmbedMediaDimensions(shown);
  const style = { width: size.width, aspectRatio: `${size.width} / ${size.height}` };

  if (shown === video) {
    const isMoving = type === "gifv";
    const poster = picture && getScaledUrl(picture.proxy_url, size);
    return isMoving ? (
      <video
        src={video.proxy_url}
        poster={poster}
        autoPlay={UserSettingsStore.getGifAutoPlay()}
        loop
        muted
        playsInline
        aria-label={title ?? "GIF"}
        className={styles.media}
        style={style}
        onPointerEnter={(event) => void event.currentTarget.play().catch(() => {})}
      />
    ) : (
      // biome-ignore lint/a11y/useMediaCaption: previews come without captions
      <video
        src={video.proxy_url}
        poster={poster}
        controls
        preload="none"
        playsInline
        aria-label={title}
        className={styles.media}
        style={style}
      />
    );
  }
  return (
    <EmbedLink url={url ?? shown.url} className={styles.link}>
      <EmbedPicture media={shown} size={size} className={styles.media} />
    </EmbedLink>
  );
});

interface EmbedPictureProps {
  media: EmbedMedia;
  size: Size;
  className?: string;
}

export const EmbedPicture = observer(function EmbedPicture({ media, size, className }: EmbedPictureProps) {
  return (
    <MediaImage
      src={getScaledUrl(media.proxy_url, size, isGif(media) && UserSettingsStore.getGifAutoPlay())}
      alt={media.description ?? ""}
      placeholder={media.placeholder}
      className={className}
      style={{ width: size.width, aspectRatio: `${size.width} / ${size.height}` }}
    />
  );
});
