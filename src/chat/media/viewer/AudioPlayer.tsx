import { useLingui } from "@lingui/react/macro";
import { ArrowClockwiseIcon } from "@phosphor-icons/react/dist/csr/ArrowClockwise";
import { ArrowCounterClockwiseIcon } from "@phosphor-icons/react/dist/csr/ArrowCounterClockwise";
import { MediaButton } from "../actions/MediaButton";
import { MediaPlayButton } from "../player/MediaPlayButton";
import { MediaPlaybackRate } from "../player/MediaPlaybackRate";
import { SEEK_SECONDS, useMediaPlayer } from "../player/MediaPlayer";
import { MediaProgressBar } from "../player/MediaProgressBar";
import { MediaTimeDisplay } from "../player/MediaTimeDisplay";
import { MediaVolumeControl } from "../player/MediaVolumeControl";
import { AudioVolumeStore } from "../player/volumeStores";
import styles from "./AudioPlayer.module.css";

/** The viewer's audio player. It plays at once. */
export function AudioPlayer({ src, title, duration }: { src: string; title: string; duration?: number }) {
  const { t } = useLingui();
  const player = useMediaPlayer({ src, duration, volume: AudioVolumeStore, autoPlay: true });
  return (
    <div className={styles.player}>
      {/* biome-ignore lint/a11y/useMediaCaption: people upload what they have */}
      <audio ref={player.attach} preload="none" />
      <h2 className={styles.title}>{title}</h2>
      <MediaProgressBar player={player} />
      <MediaTimeDisplay player={player} />
      <div className={styles.transport} dir="ltr">
        <MediaButton name={t`Rewind ${SEEK_SECONDS} seconds`} onClick={() => player.seekRelative(-SEEK_SECONDS)}>
          <ArrowCounterClockwiseIcon size={20} />
        </MediaButton>
        <MediaPlayButton player={player} isPrimary />
        <MediaButton name={t`Forward ${SEEK_SECONDS} seconds`} onClick={() => player.seekRelative(SEEK_SECONDS)}>
          <ArrowClockwiseIcon size={20} />
        </MediaButton>
      </div>
      <div className={styles.settings}>
        <MediaVolumeControl volume={player.volume} />
        <MediaPlaybackRate player={player} isAudio />
      </div>
    </div>
  );
}
