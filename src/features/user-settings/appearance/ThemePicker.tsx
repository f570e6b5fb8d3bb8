import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { useId } from "react";
import { ThemeType } from "@/core/api/constants";
import { AccessibilityStore } from "@/core/settings/AccessibilityStore";
import { UserSettingsStore } from "@/core/settings/UserSettingsStore";
import { saveSettings } from "@/stores/users/saveSettings";
import { Switch } from "@/uikit/inputs/Switch";
import { classes } from "@/uikit/styles/classes";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import styles from "./ThemePicker.module.css";

/** The theme, for all devices or for this one alone. */
export const ThemePicker = observer(function ThemePicker() {
  const name = useId();
  const { syncThemeAcrossDevices: isSynced, localThemeOverride } = AccessibilityStore;
  const chosen = isSynced ? UserSettingsStore.theme : (localThemeOverride ?? UserSettingsStore.theme);
  const isSystem = chosen === ThemeType.SYSTEM;

  const themes = [
    {
      theme: ThemeType.DARK,
      label: t`Dark Theme`,
      text: t({ message: "Dark", comment: "a colour theme, or the background of a preview" }),
      hint: t`Use dark theme`,
    },
    {
      theme: ThemeType.COAL,
      label: t`Coal Theme`,
      text: t({ message: "Coal", comment: "a colour theme, pitch-black" }),
      hint: t`Use coal theme (pitch-black surfaces)`,
    },
    {
      theme: ThemeType.LIGHT,
      label: t`Light Theme`,
      text: t({ message: "Light", comment: "a colour theme, or the background of a preview" }),
      hint: t`Use light theme`,
    },
    {
      theme: ThemeType.SYSTEM,
      label: t`System Theme`,
      text: t`System`,
      hint: UserSettingsStore.systemDarkMode
        ? t`System: Dark theme (automatically sync with your system's dark/light preference)`
        : t`System: Light theme (automatically sync with your system's dark/light preference)`,
    },
  ];

  /** The system theme is set for this device only, because other devices have their own system settings. */
  function choose(theme: ThemeType) {
    if (theme === ThemeType.SYSTEM) {
      AccessibilityStore.updateSettings({ syncThemeAcrossDevices: false, localThemeOverride: theme });
    } else if (isSynced) {
      saveSettings({ theme });
    } else {
      AccessibilityStore.updateSettings({ localThemeOverride: theme });
    }
  }

  return (
    <>
      <div role="radiogroup" aria-label={t`Theme`} className={styles.themes}>
        {themes.map(({ theme, label, text, hint }) => (
          <Tooltip key={theme} text={hint} delay={200}>
            <label className={styles.theme} aria-label={label}>
              <input
                type="radio"
                name={name}
                aria-label={label}
                className={classes(styles.swatch, styles[theme])}
                checked={theme === chosen}
                onChange={() => choose(theme)}
              />
              {text}
            </label>
          </Tooltip>
        ))}
      </div>
      <Switch
        label={t`Sync theme across devices`}
        description={
          isSystem
            ? t`System theme automatically disables sync to track your system's preference on this device.`
            : t`When enabled, theme changes will sync to all your devices. When disabled, this device will use its own theme setting.`
        }
        value={isSynced && !isSystem}
        disabled={isSystem}
        onChange={(isOn) =>
          AccessibilityStore.updateSettings({
            syncThemeAcrossDevices: isOn,
            localThemeOverride: isOn ? null : UserSettingsStore.theme,
          })
        }
      />
    </>
  );
});
