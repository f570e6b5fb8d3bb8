import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { useEffect, useState } from "react";
import { AccessibilityStore } from "@/core/settings/AccessibilityStore";
import { UserSettingsStore } from "@/core/settings/UserSettingsStore";
import { openShareThemeModal } from "@/open/invites";
import { sanitizeThemeCss } from "@/stores/themes/sanitizeThemeCss";
import { Button } from "@/uikit/buttons/Button";
import { WarningAlert } from "@/uikit/indicators/WarningAlert";
import { Textarea } from "@/uikit/inputs/Textarea";
import { openConfirm } from "@/uikit/modals/dialogs";
import { SettingsTabSubsection } from "@/uikit/settings/SettingsTabSubsection";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import styles from "./CustomThemeTokens.module.css";
import {
  measureTheme,
  readCustomTheme,
  setCustomThemeVariable,
  THEME_COLOR_VARIABLES,
  THEME_FONT_VARIABLES,
} from "./customTheme";
import { ThemeColorField } from "./ThemeColorField";
import { ThemeFontField } from "./ThemeFontField";

const SAMPLE = ":root { --background-primary: #1E1E2F; }";

const setCss = (customThemeCss: string | null) => AccessibilityStore.updateSettings({ customThemeCss });

const setVariable = (name: string, value: string | null) =>
  setCss(setCustomThemeVariable(AccessibilityStore.customThemeCss ?? "", name, value));

function share(themeCss: string) {
  if (themeCss.trim()) void openShareThemeModal({ themeCss });
  else ToastStore.error(t`You don't have any custom theme overrides to share yet.`);
}

const confirmReset = () =>
  openConfirm({
    title: t`Reset Theme?`,
    description: t`Your colors, fonts and custom CSS will be removed.`,
    primaryText: t`Reset`,
    onPrimary: () => setCss(null),
  });

/** The fonts and colours of the custom theme, each in its field and together as a style sheet. */
export const CustomThemeTokens = observer(function CustomThemeTokens() {
  const css = AccessibilityStore.customThemeCss ?? "";
  const measured = useMeasuredTheme(css);
  const customValues = readCustomTheme(css);
  const fontLabels = { "--font-sans": t`Body font family`, "--font-mono": t`Monospace font family` };

  return (
    <>
      {THEME_FONT_VARIABLES.map((name) => (
        <ThemeFontField
          key={name}
          label={fontLabels[name]}
          value={customValues.get(name) ?? ""}
          placeholder={measured.get(name)}
          onChange={(fonts) => setVariable(name, fonts)}
        />
      ))}
      <SettingsTabSubsection title={t`Colors`}>
        <div className={styles.colors}>
          {THEME_COLOR_VARIABLES.map((name) => (
            <ThemeColorField
              key={name}
              onChange={setVariable}
              name={name}
              customValue={customValues.get(name)}
              measured={measured.get(name)}
            />
          ))}
        </div>
      </SettingsTabSubsection>
      <Textarea
        label={t`Custom CSS overrides`}
        footer={t`If a theme hides the app, add ?safe-theme to its address to see it without.`}
        className={styles.css}
        minRows={4}
        maxRows={12}
        spellCheck={false}
        value={css}
        placeholder={`${t`Write custom CSS here to override any theme tokens. For example:`}\n${SAMPLE}`}
        onChange={({ target }) => setCss(target.value)}
      />
      {sanitizeThemeCss(css).hasForeignFiles && (
        <WarningAlert>{t`Files on other websites aren't loaded.`}</WarningAlert>
      )}
      <div className={styles.buttons}>
        <Button small variant="secondary" fitContent disabled={!css} onClick={() => void confirmReset()}>
          {t`Reset all overrides to theme default`}
        </Button>
        <Button small fitContent onClick={() => share(css)}>
          {t`Share this theme`}
        </Button>
      </div>
    </>
  );
});

/** Returns the theme values that the page shows, including the custom style sheet. */
function useMeasuredTheme(css: string): ReadonlyMap<string, string> {
  const theme = UserSettingsStore.getTheme();
  const [measured, setMeasured] = useState<ReadonlyMap<string, string>>(new Map());
  // biome-ignore lint/correctness/useExhaustiveDependencies: both change what is measured
  useEffect(() => {
    const frame = requestAnimationFrame(() => setMeasured(measureTheme()));
    return () => cancelAnimationFrame(frame);
  }, [theme, css]);
  return measured;
}
