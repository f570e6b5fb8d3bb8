import { t } from "@lingui/core/macro";
import { HashIcon } from "@phosphor-icons/react/dist/csr/Hash";
import { observer } from "mobx-react-lite";
import { AvatarStack } from "@/avatars/AvatarStack";
import { MockAvatar } from "@/avatars/MockAvatar";
import { TypingMark } from "@/avatars/typing/TypingMark";
import { AccessibilityStore, ChannelTypingIndicatorMode } from "@/core/settings/AccessibilityStore";
import { RadioGroup } from "@/uikit/inputs/RadioGroup";
import { Switch } from "@/uikit/inputs/Switch";
import { SettingsTabSubsection } from "@/uikit/settings/SettingsTabSubsection";
import styles from "./InterfaceTab.module.css";

const SAMPLE_PEOPLE = ["Ada", "Ben", "Cleo"];

/** The settings for typing indicators, keyboard hints and joining voice channels. */
export const InterfaceTab = observer(function InterfaceTab() {
  const { channelTypingIndicatorMode, showSelectedChannelTypingIndicator } = AccessibilityStore;
  return (
    <>
      <SettingsTabSubsection
        title={t`Channel List Typing Indicators`}
        description={t`Choose how typing indicators appear in the channel list when someone is typing in a channel.`}
      >
        <div className={styles.channel} aria-hidden="true">
          <HashIcon size={18} />
          <span className={styles.name}>{t`general`}</span>
          <TypingMark>
            <AvatarStack size={12}>
              {SAMPLE_PEOPLE.map((name, index) => (
                <MockAvatar key={name} size={12} name={name} userId={String(index + 1)} />
              ))}
            </AvatarStack>
          </TypingMark>
        </div>
        <RadioGroup
          aria-label={t`Channel list typing indicator mode`}
          value={channelTypingIndicatorMode}
          options={[
            {
              value: ChannelTypingIndicatorMode.AVATARS,
              name: t`Typing indicator + avatars`,
              desc: t`Show typing indicator with user avatars in the channel list`,
            },
            {
              value: ChannelTypingIndicatorMode.INDICATOR_ONLY,
              name: t`Typing indicator only`,
              desc: t`Show just the typing indicator without avatars`,
            },
            {
              value: ChannelTypingIndicatorMode.HIDDEN,
              name: t`Hidden`,
              desc: t`Don't show typing indicators in the channel list`,
            },
          ]}
          onChange={(mode) => AccessibilityStore.updateSettings({ channelTypingIndicatorMode: mode })}
        />
        <Switch
          label={t`Show typing on selected channel`}
          description={t`When disabled (default), typing indicators won't appear on the channel you're currently viewing.`}
          value={showSelectedChannelTypingIndicator}
          onChange={(isOn) => AccessibilityStore.updateSettings({ showSelectedChannelTypingIndicator: isOn })}
        />
      </SettingsTabSubsection>
      <SettingsTabSubsection
        title={t`Keyboard Hints`}
        description={t`Control whether keyboard shortcut hints appear inside tooltips.`}
      >
        <Switch
          label={t`Hide keyboard hints in tooltips`}
          description={t`When enabled, shortcut badges are hidden in tooltip popups.`}
          value={AccessibilityStore.hideKeyboardHints}
          onChange={(isOn) => AccessibilityStore.updateSettings({ hideKeyboardHints: isOn })}
        />
      </SettingsTabSubsection>
      <SettingsTabSubsection
        title={t`Voice Channel Join Behavior`}
        description={t`Control how you join voice channels in communities.`}
      >
        <Switch
          label={t`Require double-click to join voice channels`}
          description={t`When enabled, you'll need to double-click on voice channels to join them. When disabled (default), single-clicking will join the channel immediately.`}
          value={AccessibilityStore.voiceChannelJoinRequiresDoubleClick}
          onChange={(isOn) => AccessibilityStore.updateSettings({ voiceChannelJoinRequiresDoubleClick: isOn })}
        />
      </SettingsTabSubsection>
    </>
  );
});
