import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { UserSettingsStore } from "@/core/settings/UserSettingsStore";
import { DesktopWindowStateStore } from "@/core/shell/DesktopWindowStateStore";
import { isDesktopShell } from "@/core/shell/platformFlags";
import { saveSettings } from "@/stores/users/saveSettings";
import { Switch } from "@/uikit/inputs/Switch";
import { SettingsSection } from "@/uikit/settings/SettingsSection";
import { SettingsTabContainer } from "@/uikit/settings/SettingsTabContainer";
import { AutostartSwitch } from "./AutostartSwitch";

/** The settings for the desktop shell on this computer, and for developer mode. */
export const AdvancedTab = observer(function AdvancedTab() {
  const state = DesktopWindowStateStore;
  return (
    <SettingsTabContainer>
      {isDesktopShell && (
        <>
          <SettingsSection
            id="desktop-startup"
            title={t`Desktop Startup`}
            description={t`Run Nembra automatically when your computer starts. Or don't. Your choice!`}
          >
            <AutostartSwitch />
          </SettingsSection>
          <SettingsSection
            id="desktop-window"
            title={t`Desktop Window`}
            description={t`Choose what Nembra remembers about your window between restarts and reloads on this device.`}
          >
            <Switch
              label={t`Remember size & position`}
              description={t`Keep your window dimensions and placement even when you reload the app.`}
              value={state.rememberSizeAndPosition}
              onChange={state.setRememberSizeAndPosition}
            />
            <Switch
              label={t`Restore maximized`}
              description={t`Reopen in maximized mode if that’s how you last used Nembra.`}
              value={state.rememberMaximized}
              onChange={state.setRememberMaximized}
            />
            <Switch
              label={t`Restore fullscreen`}
              description={t`Return to fullscreen automatically when you had it enabled last time.`}
              value={state.rememberFullscreen}
              onChange={state.setRememberFullscreen}
            />
          </SettingsSection>
        </>
      )}
      <SettingsSection
        id="developer-options"
        title={t`Developer Options`}
        description={t`Enable advanced features for debugging and development. Note that copying snowflake IDs for entities is always available to all users without needing developer mode.`}
      >
        <Switch
          label={t`Developer Mode`}
          description={t`When enabled, reveals debugging menus throughout the app to inspect and copy raw JSON objects of internal data structures like messages, channels, users, and communities. Also includes tools to debug the Nembra Markdown parser performance and AST for any given message.`}
          value={UserSettingsStore.developerMode}
          onChange={(developerMode) => saveSettings({ developerMode })}
        />
      </SettingsSection>
    </SettingsTabContainer>
  );
});
