import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { AccessibilityStore } from "@/core/settings/AccessibilityStore";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { isPremiumUpsellAllowed } from "@/open/premium";
import { Switch } from "@/uikit/inputs/Switch";
import { KeybindTooltipContent } from "@/uikit/keybinds/KeybindTooltipContent";
import { SettingsTabSubsection } from "@/uikit/settings/SettingsTabSubsection";

const getSuggestions = () =>
  [
    ["showDefaultEmojisInExpressionAutocomplete", t`Show default emojis in expression autocomplete`],
    ["showCustomEmojisInExpressionAutocomplete", t`Show custom emojis in expression autocomplete`],
    ["showStickersInExpressionAutocomplete", t`Show stickers in expression autocomplete`],
    ["showMemesInExpressionAutocomplete", t`Show saved media in expression autocomplete`],
  ] as const;

const getButtons = () =>
  [
    ["showUploadButton", t`Show Upload Button`, {}],
    ...(isPremiumUpsellAllowed() ? [["showGiftButton", t`Show Gift Button`, {}] as const] : []),
    ["showGifButton", t`Show GIFs Button`, { action: "toggle_gif_picker" }],
    ["showMemesButton", t`Show Media Button`, { action: "toggle_memes_picker" }],
    ["showStickersButton", t`Show Stickers Button`, { action: "toggle_sticker_picker" }],
    ["showEmojiButton", t`Show Emoji Button`, { action: "toggle_emoji_picker" }],
    ["showMessageSendButton", t`Show Send Button`, { combo: { key: "Enter" } }],
  ] as const;

/** The settings for the composer's suggestions and buttons. */
export const InputTab = observer(function InputTab() {
  return (
    <>
      <SettingsTabSubsection
        title={t`Expression Autocomplete (Colon Autocomplete)`}
        description={t`Control what appears in the expression autocomplete when you type colon. Customize what suggestions show up to match your preferences.`}
      >
        {getSuggestions().map(([setting, text]) => (
          <Switch
            key={setting}
            label={text}
            value={AccessibilityStore[setting]}
            onChange={(isOn) => AccessibilityStore.updateSettings({ [setting]: isOn })}
          />
        ))}
      </SettingsTabSubsection>
      {!MobileLayoutStore.enabled && (
        <SettingsTabSubsection
          title={t`Message Input Buttons`}
          description={t`Customize which buttons are visible in the message input area. Keyboard shortcuts will continue to work even if buttons are hidden.`}
        >
          {getButtons().map(([setting, text, keys]) => (
            <Switch
              key={setting}
              label={<KeybindTooltipContent label={text} {...keys} />}
              value={AccessibilityStore[setting]}
              onChange={(isOn) => AccessibilityStore.updateSettings({ [setting]: isOn })}
            />
          ))}
        </SettingsTabSubsection>
      )}
    </>
  );
});
