import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { useEffect, useRef, useState } from "react";
import { AccessibilityStore } from "@/core/settings/AccessibilityStore";
import { UserSettingsStore } from "@/core/settings/UserSettingsStore";
import { openShareThemeModal } from "@/open/invites";
import { replaceTheme, restoreTheme } from "@/stores/themes/replaceTheme";
import { writeThemeBase } from "@/stores/themes/themeBase";
import { Button } from "@/uikit/buttons/Button";
import { Textarea } from "@/uikit/inputs/Textarea";
import { StandardColors } from "@/uikit/layout/StandardColors";
import { ConfirmModal } from "@/uikit/modals/ConfirmModal";
import { ModalStore } from "@/uikit/modals/ModalStore";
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

const SMALLEST_CONTROL = 16;
const SMALLEST_FONT = 8;
const SAMPLE = ":root { --background-primary: #1E1E2F; }";

const setCss = (customThemeCss: string | null) => AccessibilityStore.updateSettings({ customThemeCss });

const setVariable = (name: string, value: string | null) =>
  setCss(setCustomThemeVariable(AccessibilityStore.customThemeCss ?? "", name, value));

function share(themeCss: string) {
  if (themeCss.trim()) void openShareThemeModal({ themeCss: writeThemeBase(themeCss, UserSettingsStore.getTheme()) });
  else ToastStore.error(t`You don't have any custom theme overrides to share yet.`);
}

const confirmReset = () =>
  ModalStore.push(
    <StandardColors>
      <ConfirmModal
        title={t`Reset Theme?`}
        description={t`Your colors, fonts and custom CSS will be removed.`}
        primaryText={t`Reset`}
        onPrimary={() => replaceTheme({ customThemeCss: null })}
      />
    </StandardColors>,
  );

const isVisible = (element: Element | null) =>
  element?.checkVisibility({ visibilityProperty: true, opacityProperty: true }) ?? false;

/** Whether a control can be seen, read and pressed. A part of it within view is enough. */
function isUsable(control: Element): boolean {
  const { left, width, top, bottom, height } = control.getBoundingClientRect();
  const middle = (Math.max(top, 0) + Math.min(bottom, window.innerHeight)) / 2;
  const onTop = document.elementFromPoint(left + width / 2, middle);
  const { fontSize, color, backgroundColor } = getComputedStyle(control);
  const isLegible = Number.parseFloat(fontSize) >= SMALLEST_FONT && color !== backgroundColor;
  return isVisible(control) && height >= SMALLEST_CONTROL && isLegible && control.contains(onTop);
}

/** Fonts and colours of one's own, each by itself or as a style sheet. */
export const CustomThemeTokens = observer(function CustomThemeTokens() {
  const css = AccessibilityStore.customThemeCss ?? "";
  const measured = useMeasuredTheme(css);
  const own = readCustomTheme(css);
  const wayOut = useRef<HTMLDivElement>(null);

  /** Takes back a change that hides the very controls which could undo it, such as `body { display: none }`. */
  function tryOut(change: () => void, undo: () => void) {
    const control = document.activeElement as HTMLElement;
    const canUndo = () => isVisible(wayOut.current) && isUsable(control);
    const couldUndo = canUndo();
    change();
    if (!couldUndo || canUndo()) return;
    undo();
    // What is hidden loses the focus, and its place in the view.
    control.focus();
    ToastStore.error(t`That would hide the settings, so it was taken back.`);
  }
  const fontLabels = { "--font-sans": t`Body font family`, "--font-mono": t`Monospace font family` };

  return (
    <>
      {THEME_FONT_VARIABLES.map((name) => (
        <ThemeFontField
          key={name}
          label={fontLabels[name]}
          value={own.get(name) ?? ""}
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
              own={own.get(name)}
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
        onChange={({ target: { value } }) =>
          tryOut(
            () => setCss(value),
            () => setCss(css),
          )
        }
      />
      <StandardColors ref={wayOut} className={styles.buttons}>
        <Button small variant="secondary" fitContent disabled={!css} onClick={confirmReset}>
          {t`Reset all overrides to theme default`}
        </Button>
        {AccessibilityStore.replacedTheme && (
          <Button small variant="secondary" fitContent onClick={() => tryOut(restoreTheme, restoreTheme)}>
            {t`Bring back the previous theme`}
          </Button>
        )}
        <Button small fitContent onClick={() => share(css)}>
          {t`Share this theme`}
        </Button>
      </StandardColors>
    </>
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
