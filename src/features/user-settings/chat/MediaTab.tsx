import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { AccessibilityStore, MediaDimensionSize } from "@/core/settings/AccessibilityStore";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { RadioGroup } from "@/uikit/inputs/RadioGroup";
import { Switch } from "@/uikit/inputs/Switch";
import { SettingsTabSubsection } from "@/uikit/settings/SettingsTabSubsection";
import { MediaButtonsPreview } from "./MediaButtonsPreview";

export const MediaTab = observer(function MediaTab() {
  const { embedMediaDimensionSize, attachmentMediaDimensionSize } = AccessibilityStore;
  const sizes = [
    { value: MediaDimensionSize.SMALL, name: t`Compact (400x300)`, desc: t`Smaller media size` },
    {
      value: MediaDimensionSize.LARGE,
      name: t`Comfortable (550x400)`,
      desc: t`Larger media size with more detail`,
    },
  ];
  const buttons = [
    ["showGifIndicator", t`Show GIF Indicator`],
    ["showAttachmentExpiryIndicator", t`Show Attachment Expiry Indicator`],
    ["showMediaDeleteButton", t`Show Delete Button`],
    ["showMediaDownloadButton", t`Show Download Button`],
    ["showMediaFavoriteButton", t`Show Favorite Button`],
    ["showSuppressEmbedsButton", t`Show Suppress Embeds Button`],
  ] as const;
  return (
    <>
      <SettingsTabSubsection
        title={t`Media Size Preferences`}
        description={t`Customize the maximum display size for embedded and attached media. Smaller sizes use less screen space, while larger sizes show more detail.`}
      >
        <SettingsTabSubsection title={t`Media from links (embeds)`}>
          <RadioGroup
            aria-label={t`Select media size for embedded content from links`}
            value={embedMediaDimensionSize}
            options={sizes}
            onChange={(size) => AccessibilityStore.updateSettings({ embedMediaDimensionSize: size })}
          />
        </SettingsTabSubsection>
        <SettingsTabSubsection title={t`Uploaded attachments`}>
          <RadioGroup
            aria-label={t`Select media size for uploaded attachments`}
            value={attachmentMediaDimensionSize}
            options={sizes}
            onChange={(size) => AccessibilityStore.updateSettings({ attachmentMediaDimensionSize: size })}
          />
        </SettingsTabSubsection>
      </SettingsTabSubsection>
      <SettingsTabSubsection title={t`GIF Behavior`} description={t`Control how GIFs are inserted into chat`}>
        <Switch
          label={t`Automatically send Tenor GIFs when selected`}
          value={AccessibilityStore.autoSendTenorGifs}
          onChange={(isOn) => AccessibilityStore.updateSettings({ autoSendTenorGifs: isOn })}
        />
      </SettingsTabSubsection>
      {!MobileLayoutStore.enabled && (
        <SettingsTabSubsection
          title={t`Media Buttons`}
          description={t`Customize which buttons appear on media attachments and embeds when hovering over messages.`}
        >
          <MediaButtonsPreview />
          {buttons.map(([setting, name]) => (
            <Switch
              key={setting}
              label={name}
              value={AccessibilityStore[setting]}
              onChange={(isOn) => AccessibilityStore.updateSettings({ [setting]: isOn })}
            />
          ))}
        </SettingsTabSubsection>
      )}
    </>
  );
});
