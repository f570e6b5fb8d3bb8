import { t } from "@lingui/core/macro";
import { Trans } from "@lingui/react/macro";
import { observer } from "mobx-react-lite";
import { ConfirmModal } from "@/uikit/modals/ConfirmModal";
import { enableInputMonitoring } from "@/voice/devices/enableInputMonitoring";
import styles from "./VoiceSettings.module.css";

/** Asks for macOS's Input Monitoring permission. `onComplete` is called after either button, but not after Escape. */
export const InputMonitoringPrompt = observer(function InputMonitoringPrompt({
  onComplete,
}: {
  onComplete?: () => void;
}) {
  return (
    <ConfirmModal
      title={t`Enable Input Monitoring`}
      description={
        <span className={styles.prose}>
          <span>
            <Trans>
              Nembra needs permission to monitor keyboard and mouse input so that <strong>Push-to-Talk</strong> and{" "}
              <strong>Global Shortcuts</strong> work even when you're in another app or game.
            </Trans>
          </span>
          <span>
            <Trans>
              This is required to detect any key or mouse button you choose for Push-to-Talk. You can change this later
              in <strong>System Settings → Privacy & Security → Input Monitoring</strong>.
            </Trans>
          </span>
        </span>
      }
      primaryText={t`Enable Input Monitoring`}
      primaryVariant="primary"
      onPrimary={() => enableInputMonitoring().then(onComplete)}
      secondaryText={t`Not Now`}
      onSecondary={onComplete}
    />
  );
});
