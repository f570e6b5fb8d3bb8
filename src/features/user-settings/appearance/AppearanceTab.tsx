import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { use } from "react";
import { formatKeybindCombo } from "@/core/keybinds/KeybindCombo";
import { KeybindStore } from "@/core/keybinds/KeybindStore";
import { AccessibilityStore } from "@/core/settings/AccessibilityStore";
import { isDesktopShell } from "@/core/shell/platformFlags";
import { formatPercent } from "@/core/util/formatNumber";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { Slider } from "@/uikit/inputs/Slider";
import { Switch } from "@/uikit/inputs/Switch";
import { Accordion } from "@/uikit/layout/Accordion";
import { FoundSectionsContext } from "@/uikit/settings/FoundSectionsContext";
import { SettingsPreview } from "@/uikit/settings/SettingsPreview";
import { SettingsSection } from "@/uikit/settings/SettingsSection";
import { SettingsTabContainer } from "@/uikit/settings/SettingsTabContainer";
import styles from "./AppearanceTab.module.css";
import { CustomThemeTokens } from "./CustomThemeTokens";
import { InterfaceTab } from "./InterfaceTab";
import { MessageDisplayPreview } from "./MessageDisplayPreview";
import { MessagesTab } from "./MessagesTab";
import { StylePresets } from "./StylePresets";
import { ThemePicker } from "./ThemePicker";

const FONT_SIZES = [12, 14, 15, 16, 18, 20, 24];
const ZOOM_LEVELS = [50, 75, 100, 125, 150, 175, 200];

/** The settings for the app's appearance. */
export const AppearanceTab = observer(function AppearanceTab() {
  const { fontSize, zoomLevel } = AccessibilityStore;
  const found = use(FoundSectionsContext);
  const zoomIn = formatKeybindCombo(KeybindStore.getCombo("zoom_in"));
  const zoomOut = formatKeybindCombo(KeybindStore.getCombo("zoom_out"));
  return (
    <SettingsTabContainer>
      <SettingsPreview>
        <MessageDisplayPreview />
      </SettingsPreview>
      <SettingsSection
        id="theme"
        title={t`Theme`}
        description={t`Choose between dark, coal, or light appearance. You can still add custom CSS overrides below for limitless control.`}
      >
        <ThemePicker />
        <Accordion
          id="theme-style-presets"
          defaultExpanded={found?.has("theme-style-presets")}
          title={t`Style Presets`}
          description={t`Choose one of the default style combinations or configure gradient and button motion separately.`}
        >
          <div className={styles.folded}>
            <StylePresets />
          </div>
        </Accordion>
        <Accordion
          id="custom-theme-tokens"
          // Open while the custom theme is switched off, so that the user can repair it.
          defaultExpanded={found?.has("custom-theme-tokens") || AccessibilityStore.isCustomThemeOff}
          title={t`Custom theme tokens`}
          description={t`Fine-tune core colors and fonts for this app. Changes here are stored as custom CSS overrides and sync with the editor below.`}
        >
          <div className={styles.folded}>
            <CustomThemeTokens />
          </div>
        </Accordion>
      </SettingsSection>
      <SettingsSection
        id="chat-font-scaling"
        title={t`Chat font scaling`}
        description={t`Adjust the font size in the chat area.`}
      >
        <Slider
          aria-label={t`Chat font scaling`}
          value={fontSize}
          markers={FONT_SIZES}
          stickToMarkers
          factoryDefaultValue={16}
          // On phones, the markers are too close together for the unit.
          onMarkerRender={(size) => (MobileLayoutStore.enabled ? size : `${size}px`)}
          onValueChange={(size) => AccessibilityStore.updateSettings({ fontSize: size })}
        />
      </SettingsSection>
      {isDesktopShell && (
        <SettingsSection
          id="app-zoom-level"
          title={t`App zoom level`}
          description={`${t`Adjust the overall zoom level of the app.`} ${t`Use ${zoomIn} / ${zoomOut} to adjust quickly.`}`}
        >
          <Slider
            aria-label={t`App zoom level`}
            value={Math.round(zoomLevel * 100)}
            markers={ZOOM_LEVELS}
            stickToMarkers
            factoryDefaultValue={100}
            onMarkerRender={formatPercent}
            onValueChange={(percent) => AccessibilityStore.updateSettings({ zoomLevel: percent / 100 })}
          />
        </SettingsSection>
      )}
      <SettingsSection
        id="messages"
        title={t`Messages`}
        description={t`Choose how messages are displayed in chat channels.`}
      >
        <MessagesTab />
      </SettingsSection>
      <SettingsSection id="interface" title={t`Interface`} description={t`Customize interface elements and behaviors.`}>
        <InterfaceTab />
      </SettingsSection>
      <SettingsSection
        id="favorites"
        title={t`Favorites`}
        description={t`Control the visibility of favorites throughout the app.`}
        isAdvanced
        defaultExpanded={false}
      >
        <Switch
          label={t`Enable Favorites`}
          description={t`When enabled, you can favorite channels and they'll appear in the Favorites section. When disabled, all favorite-related UI elements (buttons, menu items) will be hidden. Your existing favorites will be preserved.`}
          value={AccessibilityStore.showFavorites}
          onChange={(showFavorites) => AccessibilityStore.updateSettings({ showFavorites })}
        />
      </SettingsSection>
    </SettingsTabContainer>
  );
});
