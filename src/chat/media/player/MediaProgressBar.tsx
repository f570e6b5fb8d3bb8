import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { formatDuration } from "@/core/util/formatDuration";
import type { MediaPlayer } from "./MediaPlayer";
import { MediaSlider } from "./MediaSlider";

const KEY_STEPS = { ArrowLeft: -0.05, ArrowRight: 0.05 };

export const MediaProgressBar = observer(function MediaProgressBar({ player }: { player: MediaPlayer }) {
  const { currentTime, duration, bufferedTime } = player;
  return (
    <MediaSlider
      name={t`Media progress`}
      value={duration && Math.min(1, currentTime / duration)}
      valueText={formatDuration(currentTime)}
      buffered={duration && bufferedTime / duration}
      keySteps={KEY_STEPS}
      onChange={(position) => player.seek(position * duration)}
      renderPreview={(position) => formatDuration(position * duration)}
    />
  );
});
