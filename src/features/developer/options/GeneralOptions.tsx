/*
 * Renders the switches for general developer options, grouped by subject. The component has no
 * state of its own: each switch spreads the props that `optionSwitch` returns for an option name,
 * and adds its texts. The standalone mode switch also brings its own handler, because it has to
 * reload the page after the option is written.
 */
import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { Switch } from "@/uikit/inputs/Switch";
import { SettingsTabSubsection } from "@/uikit/settings/SettingsTabSubsection";
import { optionSwitch, updateDeveloperOption } from "./updateDeveloperOption";

/**
 * The order of the props matters. For standalone mode, `onChange` comes after the spread and so
 * replaces a handler from `optionSwitch`. With the spread last, the handler of the helper would
 * win and the page would not reload.
 */
export const GeneralOptions = observer(function GeneralOptions() {
  // Each switch names a different option, so they can be combined: slow sending and failing sends,
  // for example, are two separate settings. To add one, pass its option name to `optionSwitch` and
  // give it a label.
  return (
    <>
      <SettingsTabSubsection title={t`App State`}>
        <Switch {...optionSwitch("bypassSplashScreen")} label={t`Bypass Splash Screen`} />
        <Switch {...optionSwitch("forceUpdateReady")} label={t`Force Update Ready`} />
        <Switch {...optionSwitch("showMyselfTyping")} label={t`Show Myself Typing`} />
        <Switch
          {...optionSwitch("selfHostedModeOverride")}
          label={t`Standalone Mode Override`}
          description={t`Enable standalone mode client-side (hides premium/billing UI and unlocks premium visuals locally)`}
          onChange={(isOn) => {
            // This handler stands in for the one from the helper, so it has to write the option
            // itself. The write must come before the reload, which ends the running page.
            updateDeveloperOption("selfHostedModeOverride", isOn);
            // Runs when the switch is turned off as well as on. Code that looks at the mode only
            // at startup gets to run again this way.
            location.reload();
          }}
        />
      </SettingsTabSubsection>
      <SettingsTabSubsection title={t`UI Components`}>
        <Switch {...optionSwitch("forceGifPickerLoading")} label={t`Force GIF Picker Loading`} />
        <Switch
          {...optionSwitch("forceShowVanityURLDisclaimer")}
          label={t`Force Show Vanity URL Disclaimer`}
          description={t`Always show the vanity URL disclaimer warning in guild settings`}
        />
      </SettingsTabSubsection>
      <SettingsTabSubsection title={t`Networking & Performance`}>
        <Switch {...optionSwitch("slowMessageLoad")} label={t`Slow Message Load`} />
        <Switch {...optionSwitch("slowMessageSend")} label={t`Slow Message Send`} />
        <Switch {...optionSwitch("slowMessageEdit")} label={t`Slow Message Edit`} />
        <Switch {...optionSwitch("slowAttachmentUpload")} label={t`Slow Attachment Upload`} />
        <Switch {...optionSwitch("slowProfileLoad")} label={t`Slow Profile Load`} />
        <Switch
          {...optionSwitch("forceProfileDataWarning")}
          label={t`Force Profile Data Warning`}
          description={t`Always show the profile data warning indicator, even when the profile loads successfully`}
        />
        <Switch {...optionSwitch("forceFailUploads")} label={t`Force Fail Uploads`} />
        <Switch {...optionSwitch("forceFailMessageSends")} label={t`Force Fail Message Sends`} />
      </SettingsTabSubsection>
      <SettingsTabSubsection title={t`Features`}>
        <Switch
          {...optionSwitch("forceUnknownMessageType")}
          label={t`Force Unknown Message Type`}
          description={t`Render all your messages as unknown message type`}
        />
        <Switch
          {...optionSwitch("forceShowVoiceConnection")}
          label={t`Force Show Voice Connection`}
          description={t`Always display the voice connection status bar in mocked mode`}
        />
      </SettingsTabSubsection>
      <SettingsTabSubsection title={t`Logging & Diagnostics`}>
        <Switch {...optionSwitch("debugLogging")} label={t`Debug Logging`} />
      </SettingsTabSubsection>
    </>
  );
});
