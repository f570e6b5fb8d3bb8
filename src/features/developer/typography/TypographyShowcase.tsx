/*
 * Renders a page of text samples for judging fonts by eye: languages, weights, sizes, styles, code
 * and multilingual greetings. The samples come from the tables in `typographyTables`, and each
 * section maps one table to hints and styled paragraphs. When the page mounts, it starts loading
 * the script fonts, and text shows in fallback fonts until they arrive. The stylesheet imported
 * here adds the looped Thai font in weight 400.
 */
import "@fontsource/ibm-plex-sans-thai-looped/thai-400.css";
import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { useEffect } from "react";
import { scriptFonts } from "@/core/i18n/fonts/scriptFonts";
import { SettingsTabSubsection } from "@/uikit/settings/SettingsTabSubsection";
import styles from "../Developer.module.css";
import {
  CODE_WEIGHTS,
  TYPOGRAPHY_FONT_FAMILIES,
  TYPOGRAPHY_SCALE,
  TYPOGRAPHY_STYLE_VARIATIONS,
  TYPOGRAPHY_WEIGHTS,
  WELCOMES,
} from "./typographyTables";

/**
 * Takes the first family listed for the language, so "th" gives the plain Thai font and not the
 * looped one, and "ja" gives `"Noto Sans JP Variable", var(--font-sans)`. For a language without a
 * family it returns undefined, which leaves the inherited font in place.
 */
function getFontOf(language: string) {
  const font = TYPOGRAPHY_FONT_FAMILIES.find(({ lang }) => lang === language);
  return font && `"${font.fontFamily}", var(--font-sans)`;
}

export const TypographyShowcase = observer(function TypographyShowcase() {
  useEffect(() => {
    // Loads all the fonts at once, because the page shows every script whatever the interface
    // language is. Each promise has its own `catch`, so one font that fails leaves the others
    // loading and its sample in a fallback font.
    for (const load of Object.values(scriptFonts)) load().catch((error) => console.warn("A font didn't load", error));
  }, []);
  // Each list uses as its key the column that is unique in its table. Families can't be keyed by
  // language, since "en" and "th" occur twice. A style variation is slanted when its name contains
  // "Italic", with that capital letter. Code stays left to right even in a right-to-left
  // interface, while `dir="auto"` lets each greeting take its direction from its own first
  // letters.
  return (
    <>
      <SettingsTabSubsection title={t`Typography Showcase`}>
        <p
          className={styles.hint}
        >{t`Preview all available fonts, weights, and styles across different languages supported by Nembra.`}</p>
      </SettingsTabSubsection>
      <SettingsTabSubsection title={t`Language Support`}>
        <div className={styles.samples}>
          {TYPOGRAPHY_FONT_FAMILIES.map(({ fontFamily, name, lang, sample, rtl, mono }) => (
            <div key={fontFamily}>
              <p className={styles.hint}>
                {name} · {lang.toUpperCase()} · {fontFamily}
              </p>
              <p
                lang={lang}
                dir={rtl ? "rtl" : "ltr"}
                style={{ fontSize: 16, fontFamily: mono ? "var(--font-mono)" : `"${fontFamily}", var(--font-sans)` }}
              >
                {sample}
              </p>
            </div>
          ))}
        </div>
      </SettingsTabSubsection>
      <SettingsTabSubsection title={t`Font Weights`}>
        <div className={styles.samples}>
          {TYPOGRAPHY_WEIGHTS.map(({ weight, label, text }) => (
            <div key={weight}>
              <p className={styles.hint}>
                {label} · {weight}
              </p>
              <p style={{ fontSize: 16, fontWeight: weight, lineHeight: 1.4 }}>{text}</p>
              <p style={{ fontSize: 14, fontWeight: weight, fontStyle: "italic" }}>{t`Italic style demonstration`}</p>
            </div>
          ))}
        </div>
      </SettingsTabSubsection>
      <SettingsTabSubsection title={t`Type Scale`}>
        {TYPOGRAPHY_SCALE.map(({ size, label, weight }) => (
          <div key={size}>
            <p className={styles.hint}>
              {size} · {label}
            </p>
            <p style={{ fontSize: size, fontWeight: weight, lineHeight: 1.3 }}>{t`Typography scale demonstration`}</p>
          </div>
        ))}
      </SettingsTabSubsection>
      <SettingsTabSubsection title={t`Style Variations`}>
        <div className={styles.samples}>
          {TYPOGRAPHY_STYLE_VARIATIONS.map(({ weight, size, style }) => (
            <div key={style}>
              <p className={styles.hint}>{style}</p>
              <p
                style={{
                  fontSize: size,
                  fontWeight: weight,
                  fontStyle: style.includes("Italic") ? "italic" : undefined,
                }}
              >{t`This text demonstrates ${{ style: style.toLowerCase() }} styling`}</p>
            </div>
          ))}
        </div>
      </SettingsTabSubsection>
      <SettingsTabSubsection title={t`Code & Monospace`}>
        <div className={styles.samples}>
          {CODE_WEIGHTS.map(({ title, weight, word }) => (
            <div key={weight}>
              <p className={styles.hint}>{title}</p>
              <p
                dir="ltr"
                className={styles.code}
                style={{ fontWeight: weight }}
              >{`const example = "${word}";\nfunction demo() {\n return true;\n}`}</p>
            </div>
          ))}
        </div>
      </SettingsTabSubsection>
      <SettingsTabSubsection title={t`Multilingual Content`}>
        <ul style={{ lineHeight: 1.6 }}>
          {WELCOMES.map(({ lang, name, text }) => (
            <li key={lang} lang={lang} dir="auto" style={{ fontFamily: getFontOf(lang) }}>
              <strong>{name}:</strong> {text}
            </li>
          ))}
        </ul>
      </SettingsTabSubsection>
    </>
  );
});
