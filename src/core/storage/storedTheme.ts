import { ThemeType } from "../api/constants";
import { AppStorage } from "./AppStorage";

/** index.html reads this key before anything is painted. Without it, the page uses the system's theme. */
const THEME_STORAGE_KEY = "theme";

const STORABLE_THEMES: readonly unknown[] = [ThemeType.DARK, ThemeType.LIGHT, ThemeType.COAL];

export type AppliedTheme = Exclude<ThemeType, "system">;

const isStorableTheme = (value: unknown): value is AppliedTheme => STORABLE_THEMES.includes(value);

export function readStoredTheme(): AppliedTheme | null {
  const theme = AppStorage.getItem(THEME_STORAGE_KEY);
  return isStorableTheme(theme) ? theme : null;
}

export function writeStoredTheme(theme: ThemeType): void {
  if (isStorableTheme(theme)) AppStorage.setItem(THEME_STORAGE_KEY, theme);
  else AppStorage.removeItem(THEME_STORAGE_KEY);
}
