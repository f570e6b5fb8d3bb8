import { t } from "@lingui/core/macro";
import { reaction } from "mobx";
import { observer } from "mobx-react-lite";
import { useEffect, useEffectEvent, useState } from "react";
import { isEqual } from "@/core/util/isEqual";
import { reportCaptureFailure } from "@/voice/devices/capture";
import { getMicrophoneOptions } from "@/voice/devices/openMicrophone";
import { getLevelBand, SILENCE, toMeterPercent } from "./micLevel";
import { runMicrophoneTest } from "./runMicrophoneTest";
import styles from "./VoiceSettings.module.css";

/** Shows the microphone's level. The test runs while mounted, and restarts if the device or its processing changes. */
export const MicLevelMeter = observer(function MicLevelMeter({ onEnded }: { onEnded: () => void }) {
  const [{ level, peak }, setLevels] = useState(SILENCE);
  const end = useEffectEvent(onEnded);
  useEffect(() => {
    let test: AbortController | undefined;
    function restart() {
      test?.abort();
      test = new AbortController();
      const { signal } = test;
      runMicrophoneTest(signal, setLevels, () => end()).catch((error) => {
        if (signal.aborted) return;
        reportCaptureFailure("microphone", error);
        end();
      });
    }
    const stopFollowing = reaction(getMicrophoneOptions, restart, { equals: isEqual, fireImmediately: true });
    return () => {
      stopFollowing();
      test?.abort();
    };
  }, []);

  const band = getLevelBand(level);
  return (
    <div className={styles.level} data-band={band}>
      <p className={styles.row}>
        <span className={styles.grow}>{t`Input Level`}</span>
        <strong>
          {{ none: t`No Input`, quiet: t`Too Quiet`, good: t`Good`, optimal: t`Optimal`, loud: t`Too Loud` }[band]}
        </strong>
      </p>
      <div className={styles.meter}>
        <div className={styles.bar} style={{ width: `${toMeterPercent(level)}%` }} />
        <div className={styles.peak} style={{ insetInlineStart: `${toMeterPercent(peak)}%` }} />
      </div>
      <p
        className={styles.hint}
      >{t`Speak normally into your microphone. You should hear yourself through your speakers. The level should stay in the green "Good" or yellow "Optimal" range.`}</p>
    </div>
  );
});
