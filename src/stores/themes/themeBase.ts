import { ThemeType } from "@/core/api/constants";
import type { AppliedTheme } from "@/core/storage/storedTheme";

const BASES: readonly AppliedTheme[] = [ThemeType.DARK, ThemeType.COAL, ThemeType.LIGHT];
const FIRST_LINE = new RegExp(String.raw`^\s*/\* Made for the (${BASES.join("|")}) theme \*/\n?`);

/** A style sheet changes some colours and relies on the others: it is readable only on the theme that it was made for. */
export const writeThemeBase = (css: string, base: AppliedTheme): string =>
  `/* Made for the ${base} theme */\n${css.replace(FIRST_LINE, "")}`;

export function readThemeBase(css: string): { css: string; base?: AppliedTheme } {
  const base = BASES.find((theme) => theme === FIRST_LINE.exec(css)?.[1]);
  return { css: css.replace(FIRST_LINE, ""), base };
}
