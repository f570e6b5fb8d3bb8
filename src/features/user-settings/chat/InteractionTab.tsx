import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { AccessibilityStore } from "@/core/settings/AccessibilityStore";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { Switch } from "@/uikit/inputs/Switch";
import { SettingsTabSubsection } from "@/uikit/settings/SettingsTabSubsection";
import { ActionBarPreview } from "./ActionBarPreview";

export const InteractionTab = observer(function InteractionTab() {
  if (MobileLayoutStore.enabled) return <p>{t`Message action bar settings are only available on desktop.`}</p>;

  const {
    showMessageActionBar: isShown,
    showMessageActionBarOnlyMoreButton: isShort,
    showMessageActionBarQuickReactions,
    showMessageActionBarShiftExpand,
  } = AccessibilityStore;
  return (
    <SettingsTabSubsection
      title={t`Message Action Bar`}
      description={t`Customize the action bar that appears when hovering over messages.`}
    >
      <ActionBarPreview />
      <Switch
        label={t`Show message action bar`}
        value={isShown}
        onChange={(isOn) => AccessibilityStore.updateSettings({ showMessageActionBar: isOn })}
      />
      <Switch
        label={t`Show only More button`}
        disabled={!isShown}
        value={isShort}
        onChange={(isOn) => AccessibilityStore.updateSettings({ showMessageActionBarOnlyMoreButton: isOn })}
      />
      <Switch
        label={t`Show quick reactions`}
        disabled={!isShown || isShort}
        value={showMessageActionBarQuickReactions}
        onChange={(isOn) => AccessibilityStore.updateSettings({ showMessageActionBarQuickReactions: isOn })}
      />
      <Switch
        label={t`Enable Shift to expand`}
        disabled={!isShown || isShort}
        value={showMessageActionBarShiftExpand}
        onChange={(isOn) => AccessibilityStore.updateSettings({ showMessageActionBarShiftExpand: isOn })}
      />
    </SettingsTabSubsection>
  );
});
