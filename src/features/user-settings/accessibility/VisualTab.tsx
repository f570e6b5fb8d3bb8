import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { AccessibilityStore, DMMessagePreviewMode } from "@/core/settings/AccessibilityStore";
import { formatPercent } from "@/core/util/formatNumber";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { RadioGroup } from "@/uikit/inputs/RadioGroup";
import { Slider } from "@/uikit/inputs/Slider";
import { Switch } from "@/uikit/inputs/Switch";
import { SettingsTabSubsection } from "@/uikit/settings/SettingsTabSubsection";

const TENTHS = Array.from({ length: 11 }, (_, tenth) => tenth * 10);

export const VisualTab = observer(function VisualTab() {
  const { saturationFactor, alwaysUnderlineLinks, enableTextSelection } = AccessibilityStore;
  const isPhone = MobileLayoutStore.enabled;
  const setSaturation = (percent: number) => AccessibilityStore.updateSettings({ saturationFactor: percent / 100 });
  return (
    <>
      <SettingsTabSubsection title={t`Saturation`} description={t`Adjust the saturation of all theme colors.`}>
        <Slider
          aria-label={t`Saturation`}
          value={Math.round(saturationFactor * 100)}
          step={1}
          markers={TENTHS}
          factoryDefaultValue={100}
          onMarkerRender={(percent) => (isPhone ? percent : formatPercent(percent))}
          onValueRender={formatPercent}
          asValueChanges={setSaturation}
          onValueChange={setSaturation}
        />
      </SettingsTabSubsection>
      <Switch
        label={t`Always underline links`}
        description={t`Make links to websites stand out more by always underlining them.`}
        value={alwaysUnderlineLinks}
        onChange={(isOn) => AccessibilityStore.updateSettings({ alwaysUnderlineLinks: isOn })}
      />
      <SettingsTabSubsection title={t`Interaction`} description={t`Adjust how you interact with the app`}>
        <Switch
          label={t`Enable text selection`}
          description={
            isPhone
              ? t`Allow selecting all text content in the app. This setting is disabled on mobile to prevent interference with touch interactions.`
              : t`Allow selecting all text content in the app.`
          }
          disabled={isPhone}
          value={enableTextSelection}
          onChange={(isOn) => AccessibilityStore.updateSettings({ enableTextSelection: isOn })}
        />
      </SettingsTabSubsection>
      <SettingsTabSubsection
        title={t`DM Message Previews`}
        description={t`Control when message previews are shown in the DM list`}
      >
        <RadioGroup
          aria-label={t`DM message preview mode`}
          value={AccessibilityStore.dmMessagePreviewMode}
          options={[
            {
              value: DMMessagePreviewMode.ALL,
              name: t`All messages`,
              desc: t`Show message previews for all DM conversations`,
            },
            {
              value: DMMessagePreviewMode.UNREAD_ONLY,
              name: t`Unread DMs only`,
              desc: t`Only show message previews for DMs with unread messages`,
            },
            {
              value: DMMessagePreviewMode.NONE,
              name: t({ message: "None", context: "message previews" }),
              desc: t`Don't show message previews in the DM list`,
            },
          ]}
          onChange={(dmMessagePreviewMode) => AccessibilityStore.updateSettings({ dmMessagePreviewMode })}
        />
      </SettingsTabSubsection>
    </>
  );
});
