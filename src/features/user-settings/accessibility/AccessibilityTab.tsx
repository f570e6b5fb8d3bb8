import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { SettingsPreview } from "@/uikit/settings/SettingsPreview";
import { SettingsSection } from "@/uikit/settings/SettingsSection";
import { SettingsTabContainer } from "@/uikit/settings/SettingsTabContainer";
import { AccessibilityPreview } from "./AccessibilityPreview";
import { AnimationTab } from "./AnimationTab";
import { KeyboardNavigationSettings } from "./KeyboardNavigationSettings";
import { MotionTab } from "./MotionTab";
import { VisualTab } from "./VisualTab";

/** The settings for visibility, keyboard navigation, animations and motion. */
export const AccessibilityTab = observer(function AccessibilityTab() {
  return (
    <SettingsTabContainer>
      <SettingsPreview>
        <AccessibilityPreview />
      </SettingsPreview>
      <SettingsSection
        id="visual"
        title={t`Visual`}
        description={t`Customize visual elements to improve visibility and readability.`}
      >
        <VisualTab />
      </SettingsSection>
      <SettingsSection id="keyboard" title={t`Keyboard`} description={t`Customize keyboard navigation behavior.`}>
        <KeyboardNavigationSettings />
      </SettingsSection>
      <SettingsSection
        id="animation"
        title={t`Animation`}
        description={t`Control animated content throughout the app.`}
      >
        <AnimationTab />
      </SettingsSection>
      <SettingsSection
        id="motion"
        isAdvanced
        defaultExpanded={false}
        title={t`Motion`}
        description={t`Control animations and transitions throughout the app.`}
      >
        <MotionTab />
      </SettingsSection>
    </SettingsTabContainer>
  );
});
