import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { AccessibilityStore } from "@/core/settings/AccessibilityStore";
import { Switch } from "@/uikit/inputs/Switch";

export const KeyboardNavigationSettings = observer(function KeyboardNavigationSettings() {
  const { showTextareaFocusRing, escapeExitsKeyboardMode } = AccessibilityStore;
  return (
    <>
      <Switch
        label={t`Show focus ring on chat textarea`}
        description={t`Display a visible focus indicator around the message input when focused. Disable for a more subtle appearance.`}
        value={showTextareaFocusRing}
        onChange={(isOn) => AccessibilityStore.updateSettings({ showTextareaFocusRing: isOn })}
      />
      <Switch
        label={t`Escape key exits keyboard mode`}
        description={t`Allow pressing Escape to exit keyboard navigation mode. Note: This may conflict with other uses of Escape.`}
        value={escapeExitsKeyboardMode}
        onChange={(isOn) => AccessibilityStore.updateSettings({ escapeExitsKeyboardMode: isOn })}
      />
    </>
  );
});
