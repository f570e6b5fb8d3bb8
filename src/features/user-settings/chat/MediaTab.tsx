import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { AccessibilityStore, MediaDimensionSize } from "@/core/settings/AccessibilityStore";
import { RadioGroup } from "@/uikit/inputs/RadioGroup";
import { SettingsTabSubsection } from "@/uikit/settings/SettingsTabSubsection";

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
  return (
    <>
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
    </>
  );
});
