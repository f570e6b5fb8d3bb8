import { buildMediaUrl } from "@/core/api/mediaUrls";
import { FetchedEntries } from "@/core/http/FetchedEntries";
import { HTTPResponseError } from "@/core/http/HTTPResponseError";
import { RuntimeConfigStore } from "@/core/instance/RuntimeConfigStore";
import type { AppliedTheme } from "@/core/storage/storedTheme";
import { Logger } from "@/core/util/Logger";
import { sanitizeThemeCss } from "./sanitizeThemeCss";
import { readThemeBase } from "./themeBase";

const log = new Logger("Themes");

export interface SharedTheme {
  /** Safe to apply. */
  css: string;
  /** The theme that it was made for, if its author's program has said so. */
  base?: AppliedTheme;
  /** The author's text named files that would have been loaded from elsewhere. */
  wasSanitized: boolean;
}

async function requestTheme(themeId: string): Promise<SharedTheme> {
  if (!RuntimeConfigStore.apiEndpoint) await RuntimeConfigStore.waitForInit();
  const { mediaEndpoint } = RuntimeConfigStore;
  if (!mediaEndpoint) throw new Error("Media endpoint not configured");
  const url = `${mediaEndpoint.replace(/\/$/, "")}/themes/${encodeURIComponent(themeId)}.css`;
  const answer = await fetch(buildMediaUrl(url));
  const text = await answer.text();
  if (!answer.ok) throw new HTTPResponseError("get", url, { status: answer.status, body: null, text, headers: {} });
  const { css, base } = readThemeBase(text);
  // A theme stays when the account changes: another instance's media host would learn what the home account shows.
  return { ...sanitizeThemeCss(css, RuntimeConfigStore.isHome() ? mediaEndpoint : undefined), base };
}

/** Shared themes by id. They are public files, so they belong to no account. */
export const ThemeStore = {
  themes: new FetchedEntries((themeId) =>
    requestTheme(themeId).catch((error) => {
      log.error("Failed to fetch theme:", error);
      throw error;
    }),
  ),
};
