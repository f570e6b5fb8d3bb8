import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { UserSettingsStore } from "@/core/settings/UserSettingsStore";
import { saveSettings } from "@/stores/users/saveSettings";
import { RadioGroup } from "@/uikit/inputs/RadioGroup";
import { Switch } from "@/uikit/inputs/Switch";
import { SettingsTabSubsection } from "@/uikit/settings/SettingsTabSubsection";

export const DisplayTab = observer(function DisplayTab() {
  const { inlineEmbedMedia, inlineAttachmentMedia, renderEmbeds, renderReactions, renderSpoilers } = UserSettingsStore;
  return (
    <>
      <SettingsTabSubsection
        title={t`Media Display`}
        description={t`Control how images, videos and other media are shown. All media is resized and converted. Extremely large files that cannot be compressed into a preview will not embed regardless of these settings.`}
      >
        <Switch
          label={t`When posted as links to chat`}
          value={inlineEmbedMedia}
          onChange={(isOn) => saveSettings({ inlineEmbedMedia: isOn })}
        />
        <Switch
          label={t`When uploaded directly to Nembra`}
          value={inlineAttachmentMedia}
          onChange={(isOn) => saveSettings({ inlineAttachmentMedia: isOn })}
        />
      </SettingsTabSubsection>
      <SettingsTabSubsection title={t`Link Previews`} description={t`Control how website links are previewed in chat`}>
        <Switch
          label={t`Show embeds and preview website links`}
          value={renderEmbeds}
          onChange={(isOn) => saveSettings({ renderEmbeds: isOn })}
        />
      </SettingsTabSubsection>
      <SettingsTabSubsection title={t`Reactions`} description={t`Configure emoji reactions on messages`}>
        <Switch
          label={t`Show emoji reactions on messages`}
          value={renderReactions}
          onChange={(isOn) => saveSettings({ renderReactions: isOn })}
        />
      </SettingsTabSubsection>
      <SettingsTabSubsection title={t`Spoiler Content`} description={t`Control how spoiler content is displayed`}>
        <strong>{t`Show spoiler content`}</strong>
        <RadioGroup<0 | 1 | 2>
          aria-label={t`Show spoiler content`}
          value={renderSpoilers}
          options={[
            { value: 1, name: t`On click`, desc: t`Show spoiler content when clicked` },
            {
              value: 2,
              name: t`In channels I moderate`,
              desc: t`Always show spoiler content in channels where you have the "Manage Messages" permission`,
            },
            { value: 0, name: t`Always`, desc: t`Always show spoiler content` },
          ]}
          onChange={(mode) => saveSettings({ renderSpoilers: mode })}
        />
      </SettingsTabSubsection>
    </>
  );
});
