import { buildMediaUrl } from "@/core/api/mediaUrls";
import { FetchedEntries } from "@/core/http/FetchedEntries";
import { HTTPResponseError } from "@/core/http/HTTPResponseError";
import { RuntimeConfigStore } from "@/core/instance/RuntimeConfigStore";
import { Logger } from "@/core/util/Logger";

const log = new Logger("Themes");

async function requestTheme(themeId: string) {
  if (!RuntimeConfigStore.apiEndpoint) await RuntimeConfigStore.waitForInit();
  const { mediaEndpoint } = RuntimeConfigStore;
  if (!mediaEndpoint) throw new Error("Media endpoint not configured");
  const url = `${mediaEndpoint.replace(/\/$/, "")}/themes/${encodeURIComponent(themeId)}.css`;
  const answer = await fetch(buildMediaUrl(url));
  const css = await answer.text();
  if (!answer.ok)
    throw new HTTPResponseError("get", url, { status: answer.status, body: null, text: css, headers: {} });
  return { css };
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
