import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { AccessibilityStore } from "@/core/settings/AccessibilityStore";
import { Switch } from "@/uikit/inputs/Switch";

export const MotionTab = observer(function MotionTab() {
  const { syncReducedMotionWithSystem: isSynced, useReducedMotion } = AccessibilityStore;
  return (
    <>
      <Switch
        label={t`Sync reduced motion setting with system`}
        description={t`Automatically use your system's reduced motion preference, or customize it below.`}
        value={isSynced}
        onChange={(isOn) => AccessibilityStore.updateSettings({ syncReducedMotionWithSystem: isOn })}
      />
      <Switch
        label={t`Reduce motion`}
        description={
          isSynced
            ? t`Disable animations and transitions. Currently controlled by your system setting.`
            : t`Disable animations and transitions throughout the app.`
        }
        disabled={isSynced}
        value={useReducedMotion}
        onChange={(isOn) => AccessibilityStore.updateSettings({ reducedMotionOverride: isOn })}
      />
    </>
  );
});
