import { HttpClient } from "@/core/http/HttpClient";
import { UserSettingsStore } from "@/core/settings/UserSettingsStore";
import { Logger } from "@/core/util/Logger";
import type { FeaturedGifs, Gif } from "@/core/wire/expressions";
import { normalizeFeaturedGifs, normalizeGif } from "@/core/wire/normalize/expressions";
import { listOf, string } from "@/core/wire/normalize/fields";

// The GIF service is reached only through the platform's proxy.

const log = new Logger("Gifs");
const getLocale = () => UserSettingsStore.locale || "en-US";

async function get(path: string, q?: string, signal?: AbortSignal): Promise<unknown> {
  return (await HttpClient.get({ url: `/tenor/${path}`, query: { q, locale: getLocale() }, signal })).body;
}

export const searchGifs = async (q: string, signal?: AbortSignal): Promise<Gif[]> =>
  listOf(normalizeGif)(await get("search", q, signal));

export const fetchGifSuggestions = async (q: string, signal?: AbortSignal): Promise<string[]> =>
  listOf(string)(await get("suggest", q, signal));

export const fetchTrendingGifs = async (signal?: AbortSignal): Promise<Gif[]> =>
  listOf(normalizeGif)(await get("trending-gifs", undefined, signal));

export const fetchFeaturedGifs = async (signal?: AbortSignal): Promise<FeaturedGifs> =>
  normalizeFeaturedGifs(await get("featured", undefined, signal));

/** Tells the GIF service which GIF the user picked from a search. A failure is only logged. */
export function registerGifShare(id: string, q: string): void {
  HttpClient.post({ url: "/tenor/register-share", body: { id, q, locale: getLocale() } }).catch((error) =>
    log.error(`Failed to register GIF share for id=${id}`, error),
  );
}
