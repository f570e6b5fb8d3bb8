import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { formatDuration } from "@/core/util/formatDuration";
import styles from "./controls.module.css";
import type { MediaPlayer } from "./MediaPlayer";

export const MediaTimeDisplay = observer(function MediaTimeDisplay({ player }: { player: MediaPlayer }) {
  const currentFormatted = formatDuration(player.currentTime);
  const durationFormatted = formatDuration(player.duration);
  return (
    <span
      role="timer"
      dir="ltr"
      aria-label={t`Time: ${currentFormatted} of ${durationFormatted}`}
      className={styles.time}
    >
      {`${currentFormatted} / ${durationFormatted}`}
    </span>
  );
});
