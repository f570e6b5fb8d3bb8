import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { memo, useEffect, useState } from "react";
import { AccessibilityStore } from "@/core/settings/AccessibilityStore";
import { UserSettingsStore } from "@/core/settings/UserSettingsStore";
import { colorIntToHex, parseColorInput } from "@/core/util/ColorUtils";
import { openShareThemeModal } from "@/open/invites";
import { Button } from "@/uikit/buttons/Button";
import { ColorPickerField } from "@/uikit/colors/ColorPickerField";
import { Textarea } from "@/uikit/inputs/Textarea";
import { TextField } from "@/uikit/inputs/TextField";
import { SettingsTabSubsection } from "@/uikit/settings/SettingsTabSubsection";
import styles from "./CustomThemeTokens.module.css";
import {
  measureTheme,
  readCustomTheme,
  setCustomThemeVariable,
  THEME_COLOR_VARIABLES,
  THEME_FONT_VARIABLES,
} from "./customTheme";

const SAMPLE = ":root { --background-primary: #1E1E2F; }";

const toColor = (text: string | undefined) => (text ? parseColorInput(text)?.num : undefined);

const setCss = (customThemeCss: string | null) => AccessibilityStore.updateSettings({ customThemeCss });

const setVariable = (name: string, value: string | null) =>
  setCss(setCustomThemeVariable(AccessibilityStore.customThemeCss ?? "", name, value));

/** Fonts and colours of one's own, each by itself or as a style sheet. */
export const CustomThemeTokens = observer(function CustomThemeTokens() {
  const css = AccessibilityStore.customThemeCss ?? "";
  const measured = useMeasuredTheme(css);
  const own = readCustomTheme(css);
  const fontLabels = { "--font-sans": t`Body font family`, "--font-mono": t`Monospace font family` };

  return (
    <>
      {THEME_FONT_VARIABLES.map((name) => (
        <TextField
          key={name}
          label={fontLabels[name]}
          value={own.get(name) ?? ""}
          placeholder={measured.get(name)}
          onChange={({ target }) => setVariable(name, target.value.trim() ? target.value : null)}
        />
      ))}
      <SettingsTabSubsection title={t`Colors`}>
        <div className={styles.colors}>
          {THEME_COLOR_VARIABLES.map((name) => (
            <ThemeColor key={name} name={name} own={own.get(name)} measured={measured.get(name)} />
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
      <div className={styles.buttons}>
        <Button small variant="secondary" fitContent disabled={!css} onClick={() => setCss(null)}>
          {t`Reset all overrides to theme default`}
        </Button>
        <Button small fitContent disabled={!css.trim()} onClick={() => void openShareThemeModal({ themeCss: css })}>
          {t`Share this theme`}
        </Button>
      </div>
    </>
  );
});

/** While one colour is dragged, the many others are not drawn again. */
const ThemeColor = memo(function ThemeColor({
  name,
  own,
  measured,
}: {
  name: string;
  own?: string;
  measured?: string;
}) {
  return (
    <ColorPickerField
      label={name.slice(2).replaceAll("-", " ")}
      hideHelperText
      value={toColor(own) ?? 0}
      defaultValue={toColor(measured)}
      onChange={(color) => setVariable(name, colorIntToHex(color))}
      onReset={own === undefined ? undefined : () => setVariable(name, null)}
    />
  );
});

/** What the page really shows, custom style sheet included. */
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
