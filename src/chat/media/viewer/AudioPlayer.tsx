import { t } from "@lingui/core/macro";
import { ArrowClockwiseIcon } from "@phosphor-icons/react/dist/csr/ArrowClockwise";
import { ArrowCounterClockwiseIcon } from "@phosphor-icons/react/dist/csr/ArrowCounterClockwise";
import { observer } from "mobx-react-lite";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { MediaButton } from "../actions/MediaButton";
import { MediaPlayButton } from "../player/MediaPlayButton";
import { MediaPlaybackRate } from "../player/MediaPlaybackRate";
import { SEEK_SECONDS, useMediaPlayer } from "../player/MediaPlayer";
import { MediaProgressBar } from "../player/MediaProgressBar";
import { MediaTimeDisplay } from "../player/MediaTimeDisplay";
import { MediaVolumeControl } from "../player/MediaVolumeControl";
import { AudioVolumeStore } from "../player/volumeStores";
import styles from "./AudioPlayer.module.css";

interface AudioPlayerProps {
  src: string;
  title: string;
  duration?: number;
}

/** The viewer's audio player. It plays at once. */
export const AudioPlayer = observer(function AudioPlayer({ src, title, duration }: AudioPlayerProps) {
  const isPhone = MobileLayoutStore.enabled;
  const seekIconSize = isPhone ? 24 : 20;
  const player = useMediaPlayer({ src, duration, volume: AudioVolumeStore, autoPlay: true });
  return (
    <div className={styles.player}>
      {/* biome-ignore lint/a11y/useMediaCaption: uploads have no captions */}
      <audio ref={player.attach} preload="none" />
      <h2 className={styles.title}>{title}</h2>
      <MediaProgressBar player={player} />
      <MediaTimeDisplay player={player} />
      <div className={styles.transport} dir="ltr">
        <MediaButton name={t`Rewind ${SEEK_SECONDS} seconds`} onClick={() => player.seekRelative(-SEEK_SECONDS)}>
          <ArrowCounterClockwiseIcon size={seekIconSize} />
        </MediaButton>
        <MediaPlayButton player={player} isPrimary iconSize={isPhone ? 28 : 24} />
        <MediaButton name={t`Forward ${SEEK_SECONDS} seconds`} onClick={() => player.seekRelative(SEEK_SECONDS)}>
          <ArrowClockwiseIcon size={seekIconSize} />
        </MediaButton>
      </div>
      <div className={styles.settings}>
        <MediaVolumeControl volume={player.volume} />
        <MediaPlaybackRate player={player} isAudio />
      </div>
    </div>
  );
});
