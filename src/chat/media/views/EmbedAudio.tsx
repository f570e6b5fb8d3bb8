import { t } from "@lingui/core/macro";
import { FileAudioIcon } from "@phosphor-icons/react/dist/csr/FileAudio";
import { PlayIcon } from "@phosphor-icons/react/dist/csr/Play";
import { observer } from "mobx-react-lite";
import { buildMediaUrl } from "@/core/api/mediaUrls";
import { formatDuration } from "@/core/util/formatDuration";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { openMediaViewer } from "@/open/media";
import { classes } from "@/uikit/styles/classes";
import { getMediaMenuHandler } from "../actions/getMediaMenuHandler";
import { MediaButtons } from "../actions/MediaButtons";
import { getMessageMediaTitle } from "../actions/savedMedia";
import card from "../attachments/AttachmentFile.module.css";
import { formatBinarySize, formatFileSize } from "../formatFileSize";
import { type MediaProps, splitShownName } from "../MediaItem";
import { MediaPlayButton } from "../player/MediaPlayButton";
import { MediaPlaybackRate } from "../player/MediaPlaybackRate";
import { useMediaPlayer } from "../player/MediaPlayer";
import { MediaProgressBar } from "../player/MediaProgressBar";
import { MediaTimeDisplay } from "../player/MediaTimeDisplay";
import { MediaVolumeControl } from "../player/MediaVolumeControl";
import { InlineAudioVolumeStore } from "../player/volumeStores";
import styles from "./EmbedAudio.module.css";

/** An audio file: a player on the desktop, on phones a card that opens the viewer. */
export const EmbedAudio = observer(function EmbedAudio(props: MediaProps) {
  const { item, message } = props;
  const player = useMediaPlayer({
    src: buildMediaUrl(item.src),
    duration: item.duration,
    volume: InlineAudioVolumeStore,
  });
  const title = item.title || item.filename || getMessageMediaTitle(item);
  const [name, extension] = splitShownName({ title, filename: item.filename });
  const isPhone = MobileLayoutStore.enabled;
  const formatSize = isPhone ? formatFileSize : formatBinarySize;
  const details = [item.fileSize && formatSize(item.fileSize), player.duration && formatDuration(player.duration)];
  const heading = (
    <>
      <FileAudioIcon size={32} aria-hidden className={card.icon} />
      <div className={card.text}>
        <div dir="ltr" className={card.name}>
          <span>{name}</span>
          {extension}
        </div>
        <div dir="ltr" className={card.size}>
          {details.filter(Boolean).join(" • ")}
        </div>
      </div>
    </>
  );

  if (isPhone) {
    const duration = player.duration || undefined;
    const open = () => void openMediaViewer([{ ...item, filename: title, duration }], 0, { message });
    return (
      <button type="button" className={classes(card.file, styles.phone)} onClick={open}>
        {heading}
        {/* Loads only the metadata, for the duration. */}
        {!item.duration && <audio ref={player.attach} src={buildMediaUrl(item.src)} preload="metadata" muted />}
        <PlayIcon size={20} weight="fill" role="img" aria-label={t`Play audio`} />
      </button>
    );
  }
  return (
    <fieldset
      aria-label={t`Audio Player`}
      className={classes(card.file, styles.player)}
      onContextMenu={getMediaMenuHandler(props)}
    >
      {/* biome-ignore lint/a11y/useMediaCaption: uploads have no captions */}
      <audio ref={player.attach} preload="none" />
      <div className={styles.row}>
        {heading}
        <MediaPlayButton player={player} isPrimary />
      </div>
      <div className={styles.row}>
        <MediaProgressBar player={player} />
        <MediaTimeDisplay player={player} />
      </div>
      <div className={styles.controls}>
        <MediaVolumeControl volume={player.volume} />
        <MediaPlaybackRate player={player} isAudio />
        <MediaButtons {...props} />
      </div>
    </fieldset>
  );
});
