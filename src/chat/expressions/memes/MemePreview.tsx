import { MusicNoteIcon } from "@phosphor-icons/react/dist/csr/MusicNote";
import { buildMediaUrl } from "@/core/api/mediaUrls";
import { formatDuration } from "@/core/util/formatDuration";
import type { FavoriteMeme } from "@/core/wire/expressions";
import styles from "../masonry/Masonry.module.css";
import { PooledVideo } from "../masonry/PooledVideo";

/** Returns a file's format, "FLAC" for "clip.flac". If the extension is long, the content type decides. */
function getFormatName({ filename, content_type }: FavoriteMeme): string {
  const extension = filename.split(".").at(-1) ?? "";
  return ((extension.length <= 4 && extension) || content_type.split(/[/;]/)[1] || "file").toUpperCase();
}

/** Fills a tile with saved media. GIF files are images, because a video element can't play them. */
export function MemePreview({ meme }: { meme: FavoriteMeme }) {
  const type = meme.content_type.toLowerCase();
  if (type.startsWith("video/")) return <PooledVideo src={meme.url} />;
  if (!type.startsWith("audio/"))
    return (
      <img src={buildMediaUrl(meme.url)} alt={meme.name} loading="lazy" draggable={false} className={styles.media} />
    );
  return (
    <span className={styles.audio}>
      <MusicNoteIcon size={40} weight="fill" />
      <bdi title={meme.filename}>{meme.filename}</bdi>
      <span>{[meme.duration && formatDuration(meme.duration), getFormatName(meme)].filter(Boolean).join(" · ")}</span>
    </span>
  );
}
