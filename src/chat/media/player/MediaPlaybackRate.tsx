import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { MediaButton } from "../actions/MediaButton";
import type { MediaPlayer } from "./MediaPlayer";

const AUDIO_PLAYBACK_RATES = [0.5, 1, 1.25, 1.5, 2];
const VIDEO_PLAYBACK_RATES = [0.5, 1, 1.5, 2];

interface MediaPlaybackRateProps {
  player: MediaPlayer;
  isAudio?: boolean;
}

/** A button that steps through the playback speeds. */
export const MediaPlaybackRate = observer(function MediaPlaybackRate({ player, isAudio }: MediaPlaybackRateProps) {
  const rates = isAudio ? AUDIO_PLAYBACK_RATES : VIDEO_PLAYBACK_RATES;
  const rate = player.playbackRate;
  const formattedRate = `${rate}x`;
  return (
    <MediaButton
      name={t`Playback speed`}
      aria-label={t`Playback speed: ${formattedRate}`}
      data-on={rate !== 1 || undefined}
      onClick={() => player.setPlaybackRate(rates[rates.indexOf(rate) + 1] ?? rates[0]!)}
    >
      {formattedRate}
    </MediaButton>
  );
});
