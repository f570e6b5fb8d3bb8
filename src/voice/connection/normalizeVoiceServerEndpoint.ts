import { isLoopbackHost, normalizeHostname, WEB_DOMAINS } from "@/core/instance/PublicEnv";
import { parseUrl } from "@/core/util/parseUrl";

const [CANONICAL, LEGACY] = WEB_DOMAINS;
const isBelow = (host: string, domain: string) => host === domain || host.endsWith(`.${domain}`);

/** Points endpoints on the legacy domain at the canonical one, and local ones without a port at the page's port. */
export function normalizeVoiceServerEndpoint(endpoint: string, webAppEndpoint: string, pageUrl?: string): string {
  const [url, webApp, page] = [parseUrl(endpoint), parseUrl(webAppEndpoint), parseUrl(pageUrl)];
  if (!url || !page) return endpoint;
  const host = normalizeHostname(url.hostname);
  const appHost = normalizeHostname((webApp ?? page).hostname);
  if (isBelow(host, LEGACY) && appHost && !isLoopbackHost(appHost)) {
    url.hostname = isBelow(appHost, CANONICAL) ? appHost : host.slice(0, -LEGACY.length) + CANONICAL;
    url.port ||= webApp?.port ?? "";
  } else if (isLoopbackHost(host) && !url.port && page.port) url.port = page.port;
  else return endpoint;
  return url.href;
}
