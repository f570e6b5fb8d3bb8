import { PublicEnv } from "@/core/instance/PublicEnv";
import { RuntimeConfigStore } from "@/core/instance/RuntimeConfigStore";
import { parseUrl } from "@/core/util/parseUrl";

/** Returns the GIF service's origin: the one set for the build, else the "gif." subdomain of the media host. */
const getOrigin = () =>
  PublicEnv.PUBLIC_GIF_SERVICE ?? parseUrl(RuntimeConfigStore.mediaEndpoint)?.origin.replace("//", "//gif.");

/** Returns the address of a GIF's page. Messages show such a link as a looping video. */
export const getGifPageUrl = (gifId: string): string => `${getOrigin()}/view/${encodeURIComponent(gifId)}`;

/** "/view/happy-dance-gif-12345" gives "happy dance". */
export function getGifPageTitle(address: string): string | undefined {
  const url = parseUrl(address);
  if (!url || url.origin !== getOrigin()) return undefined;
  return /^\/view\/([a-z0-9-]+)-gifv?-\d+/i.exec(url.pathname)?.[1]?.replaceAll("-", " ");
}

export const isGifServiceUrl = (address: string | undefined): boolean =>
  parseUrl(address)?.origin === (getOrigin() ?? "");
