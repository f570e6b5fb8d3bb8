import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { getLocale } from "@/core/i18n/i18n";
import { AccessibilityStore } from "@/core/settings/AccessibilityStore";
import { UserSettingsStore } from "@/core/settings/UserSettingsStore";
import { isDesktopShell } from "@/core/shell/platformFlags";
import { formatTime } from "@/core/util/DateUtils";
import { saveSettings } from "@/stores/users/saveSettings";
import { RadioGroup } from "@/uikit/inputs/RadioGroup";
import { Switch } from "@/uikit/inputs/Switch";

const AFTERNOON = new Date(2025, 0, 1, 14, 30);
const AUTOMATIC = 0;

export const TimeFormatSettings = observer(function TimeFormatSettings() {
  const { timeFormat } = UserSettingsStore;
  const { useBrowserLocaleForTimeFormat: followsBrowser } = AccessibilityStore;

  function describeAutomatic() {
    const format = formatTime(AFTERNOON, AUTOMATIC);
    if (!followsBrowser) return t`App language (${{ appLocale: getLocale() }}): ${{ format }}`;
    const browserLocale = navigator.language;
    return isDesktopShell
      ? t`System locale (${{ browserLocale }}): ${{ format }}`
      : t`Browser locale (${{ browserLocale }}): ${{ format }}`;
  }

  return (
    <>
      <RadioGroup<0 | 1 | 2>
        aria-label={t`Time format selection`}
        value={timeFormat}
        options={[
          { value: AUTOMATIC, name: t`Auto`, desc: describeAutomatic() },
          { value: 1, name: t`12-hour`, desc: formatTime(AFTERNOON, 1) },
          { value: 2, name: t`24-hour`, desc: formatTime(AFTERNOON, 2) },
        ]}
        onChange={(format) => saveSettings({ timeFormat: format })}
      />
      {timeFormat === AUTOMATIC && (
        <Switch
          label={isDesktopShell ? t`Use system locale for time format` : t`Use browser locale for time format`}
          description={
            isDesktopShell
              ? t`When enabled, uses your computer's locale to determine 12/24-hour format instead of the app's language setting.`
              : t`When enabled, uses your browser's locale to determine 12/24-hour format instead of the app's language setting.`
          }
          value={followsBrowser}
          onChange={(isOn) => AccessibilityStore.updateSettings({ useBrowserLocaleForTimeFormat: isOn })}
        />
      )}
    </>
  );
});
