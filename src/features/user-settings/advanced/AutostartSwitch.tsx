import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { useEffect, useEffectEvent, useState } from "react";
import type { PlatformKind } from "@/core/shell/NativeUtils";
import { detectPlatformAsync, getDesktopBridge } from "@/core/shell/NativeUtils";
import { Logger } from "@/core/util/Logger";
import { WarningAlert } from "@/uikit/indicators/WarningAlert";
import { Switch } from "@/uikit/inputs/Switch";
import { ToastStore } from "@/uikit/toasts/ToastStore";

const log = new Logger("Autostart");

/** The switch for starting the app at login. Shows the state that the shell reports, also after a change. */
export const AutostartSwitch = observer(function AutostartSwitch() {
  const [platform, setPlatform] = useState<PlatformKind>("unknown");
  const [isOn, setIsOn] = useState(false);
  const [isBusy, setIsBusy] = useState(true);

  async function ask(change?: () => Promise<void> | undefined) {
    setIsBusy(true);
    try {
      await change?.();
      setIsOn((await getDesktopBridge()?.autostartIsEnabled?.()) ?? false);
    } catch (error) {
      log.error("Failed to read or change the autostart status", error);
      if (change) ToastStore.error(t`This could not be changed. Please try again.`);
    }
    setIsBusy(false);
  }

  const start = useEffectEvent(async () => {
    const detected = await detectPlatformAsync();
    setPlatform(detected);
    // On other platforms, the switch stays disabled.
    if (detected === "macos" || detected === "windows") await ask();
  });
  useEffect(() => void start(), []);

  return (
    <>
      <Switch
        label={t`Launch Nembra at login`}
        description={t`Applies only to the desktop app on this device.`}
        value={isOn}
        disabled={isBusy}
        onChange={(isWanted) =>
          void ask(() => {
            const bridge = getDesktopBridge();
            return isWanted ? bridge?.autostartEnable?.() : bridge?.autostartDisable?.();
          })
        }
      />
      {platform === "linux" && (
        <WarningAlert>{t`Autostart is currently available on macOS and Windows. Linux support is coming soon.`}</WarningAlert>
      )}
    </>
  );
});
