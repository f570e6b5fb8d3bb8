import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { AccessibilityStore } from "@/core/AccessibilityStore";
import { isDesktopShell } from "@/core/platformFlags";
import { Slider } from "@/uikit/Slider";
import { SettingsPreview } from "@/uikit/settings/SettingsPreview";
import { SettingsSection } from "@/uikit/settings/SettingsSection";
import { SettingsTabContainer } from "@/uikit/settings/SettingsTabContainer";
import { MessageDisplayPreview } from "./MessageDisplayPreview";
import { MessagesTab } from "./MessagesTab";
import { ThemePicker } from "./ThemePicker";

const FONT_SIZES = [12, 14, 15, 16, 18, 20, 24];
const ZOOM_LEVELS = [50, 75, 100, 125, 150, 175, 200];

/** How the program looks, on this device and on the others. */
export const AppearanceTab = observer(function AppearanceTab() {
  const { fontSize, zoomLevel } = AccessibilityStore;
  return (
    <SettingsTabContainer>
      <SettingsPreview>
        <MessageDisplayPreview />
      </SettingsPreview>
      <SettingsSection id="theme" title={t`Theme`} description={t`Choose between dark, coal, or light appearance.`}>
        <ThemePicker />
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
          onMarkerRender={(size) => `${size}px`}
          onValueChange={(size) => AccessibilityStore.updateSettings({ fontSize: size })}
        />
      </SettingsSection>
      {isDesktopShell && (
        <SettingsSection
          id="app-zoom-level"
          title={t`App zoom level`}
          description={t`Adjust the overall zoom level of the app.`}
        >
          <Slider
            aria-label={t`App zoom level`}
            value={Math.round(zoomLevel * 100)}
            markers={ZOOM_LEVELS}
            stickToMarkers
            factoryDefaultValue={100}
            onMarkerRender={(percent) => `${percent}%`}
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
    </SettingsTabContainer>
  );
});
