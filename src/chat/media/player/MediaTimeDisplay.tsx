import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import styles from "./controls.module.css";
import { formatMediaTime } from "./formatMediaTime";
import type { MediaPlayer } from "./MediaPlayer";

export const MediaTimeDisplay = observer(function MediaTimeDisplay({ player }: { player: MediaPlayer }) {
  const currentFormatted = formatMediaTime(player.currentTime);
  const durationFormatted = formatMediaTime(player.duration);
  return (
    <span role="timer" dir="ltr" aria-label={t`Time: ${currentFormatted} of ${durationFormatted}`} className={styles.time}>
      {`${currentFormatted} / ${durationFormatted}`}
    </span>
  );
});
