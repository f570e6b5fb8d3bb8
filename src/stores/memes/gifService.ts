import { PublicEnv } from "@/core/instance/PublicEnv";
import { RuntimeConfigStore } from "@/core/instance/RuntimeConfigStore";
import { parseUrl } from "@/core/util/parseUrl";

/** Unless the build names it, the GIF service has the "gif." subdomain of the media host. */
const getOrigin = () =>
  PublicEnv.PUBLIC_GIF_SERVICE ?? parseUrl(RuntimeConfigStore.mediaEndpoint)?.origin.replace("//", "//gif.");

/** The page of a GIF, which a message turns into a looping video. */
export const getGifPageUrl = (gifId: string): string => `${getOrigin()}/view/${encodeURIComponent(gifId)}`;

/** "/view/happy-dance-gif-12345" gives "happy dance". */
export function getGifPageTitle(address: string): string | undefined {
  const url = parseUrl(address);
  if (!url || url.origin !== getOrigin()) return undefined;
  return /^\/view\/([a-z0-9-]+)-gifv?-\d+/i.exec(url.pathname)?.[1]?.replaceAll("-", " ");
}

export const isGifServiceUrl = (address: string | undefined): boolean =>
  parseUrl(address)?.origin === (getOrigin() ?? "");
