import { getPage } from "../shell/environment";
import { getDesktopBridge } from "../shell/NativeUtils";
import { parseUrl } from "../util/parseUrl";

/** The build's environment variables, unparsed. */
export type BuildSettings = Readonly<Record<string, string | undefined>>;

const PROJECT_ENVS = ["stable", "canary", "development"] as const;
/** The primary domain, then the legacy one. */
export const WEB_DOMAINS = ["nembra.example", "nembra-app.example"] as const;
const BUILT_IN_HOSTS = WEB_DOMAINS.flatMap((domain) => [domain, `api.${domain}`, `gateway.${domain}`]);

/** Parses the build's settings. An invalid value stops the start. */
export function readBuildSettings(settings: BuildSettings) {
  const number = (name: string, fallback: number) => {
    const text = settings[name];
    const value = text === undefined ? fallback : Number(text);
    if (Number.isNaN(value)) throw new Error(`${name} must be a number, not "${text}".`);
    return value;
  };
  const projectEnv = PROJECT_ENVS.find((name) => name === (settings.PUBLIC_PROJECT_ENV ?? "development"));
  if (!projectEnv) throw new Error(`PUBLIC_PROJECT_ENV must be one of ${PROJECT_ENVS.join(", ")}.`);
  const apiEndpoint = settings.PUBLIC_BOOTSTRAP_API_ENDPOINT ?? "/api";
  return {
    /** A build gets its name, time and channel from `scripts/versionFile.ts`, unless they are set. */
    PUBLIC_BUILD_SHA: settings.PUBLIC_BUILD_SHA ?? "dev",
    PUBLIC_BUILD_NUMBER: number("PUBLIC_BUILD_NUMBER", 0),
    /** Seconds since 1970. */
    PUBLIC_BUILD_TIMESTAMP: number("PUBLIC_BUILD_TIMESTAMP", Math.floor(Date.now() / 1000)),
    PUBLIC_PROJECT_ENV: projectEnv,
    PUBLIC_SENTRY_DSN: settings.PUBLIC_SENTRY_DSN ?? null,
    PUBLIC_SENTRY_PROJECT_ID: settings.PUBLIC_SENTRY_PROJECT_ID ?? null,
    PUBLIC_SENTRY_PUBLIC_KEY: settings.PUBLIC_SENTRY_PUBLIC_KEY ?? null,
    PUBLIC_SENTRY_PROXY_PATH: settings.PUBLIC_SENTRY_PROXY_PATH ?? "/error-reporting-proxy",
    /** Where the desktop app is downloaded. */
    PUBLIC_WEBSITE_URL: settings.PUBLIC_WEBSITE_URL ?? `https://${WEB_DOMAINS[0]}`,
    /** The status page, where users can see whether the platform has an outage. */
    PUBLIC_STATUS_URL: settings.PUBLIC_STATUS_URL ?? null,
    PUBLIC_API_VERSION: number("PUBLIC_API_VERSION", 1),
    PUBLIC_BOOTSTRAP_API_ENDPOINT: apiEndpoint,
    PUBLIC_BOOTSTRAP_API_PUBLIC_ENDPOINT: settings.PUBLIC_BOOTSTRAP_API_PUBLIC_ENDPOINT ?? apiEndpoint,
    /** Answers a GET request with the client's country and region. */
    PUBLIC_GEOIP_ENDPOINT: settings.PUBLIC_GEOIP_ENDPOINT ?? "/outside/geo/",
    /** Generates avatars for users without one. */
    PUBLIC_AVATAR_GENERATOR: settings.PUBLIC_AVATAR_GENERATOR ?? "/outside/avatars",
    /** Holds a picture for each built-in emoji, named by its code points: "1f44d-1f3fb.svg". */
    PUBLIC_EMOJI_IMAGES: settings.PUBLIC_EMOJI_IMAGES ?? "/emoji/svg",
    /** The origin of the GIF service's pages. */
    PUBLIC_GIF_SERVICE: settings.PUBLIC_GIF_SERVICE ?? null,
    /** The chat-completions service of the /ai command. It receives users' keys, so a release has no default. */
    PUBLIC_AI_ENDPOINT: settings.PUBLIC_AI_ENDPOINT || (projectEnv === "development" ? "/outside/ai" : null),
    /** The origin of the video site whose player may be framed. */
    PUBLIC_VIDEO_SITE: settings.PUBLIC_VIDEO_SITE ?? null,
    /** The email address for volunteers who translate the interface. */
    PUBLIC_TRANSLATION_CONTACT: settings.PUBLIC_TRANSLATION_CONTACT ?? "translations@nembra.example",
    PUBLIC_DEVELOPER_DOCS_URL: settings.PUBLIC_DEVELOPER_DOCS_URL ?? "https://docs.nembra.example",
    /** The email address for refund requests. */
    PUBLIC_SUPPORT_CONTACT: settings.PUBLIC_SUPPORT_CONTACT ?? "support@nembra.example",
    /** The code of an invite to the product's own community, which a notice bar then offers. */
    PUBLIC_COMMUNITY_INVITE: settings.PUBLIC_COMMUNITY_INVITE ?? null,
    PUBLIC_FIRST_PARTY_HOSTS: settings.PUBLIC_FIRST_PARTY_HOSTS ?? "",
    PUBLIC_FIRST_PARTY_HOST_SUFFIXES: settings.PUBLIC_FIRST_PARTY_HOST_SUFFIXES ?? "",
  } as const;
}

export const PublicEnv = readBuildSettings(import.meta.env);

/** Returns the test for first-party hosts. All others are reached through the desktop shell's proxies, if any. */
export function createFirstPartyTest(hosts: string, suffixes: string): (host: string) => boolean {
  const own = new Set([...BUILT_IN_HOSTS, ...parseHostList(hosts).map(normalizeHostname)]);
  const endings = [...WEB_DOMAINS, ...parseHostList(suffixes)]
    .map((suffix) => normalizeHostname(suffix).replace(/^\.+/, ""))
    .filter(Boolean)
    .map((suffix) => `.${suffix}`);
  return (host) => {
    const name = normalizeHostname(host);
    return own.has(name) || endings.some((ending) => name.endsWith(ending));
  };
}

export const isFirstPartyHost = createFirstPartyTest(
  PublicEnv.PUBLIC_FIRST_PARTY_HOSTS,
  PublicEnv.PUBLIC_FIRST_PARTY_HOST_SUFFIXES,
);

/** Whether the page is on the primary domain. Passkeys don't work there: they are registered for the legacy domain. */
export function isPrimaryWebHost(): boolean {
  const host = normalizeHostname(getPage()?.location.hostname ?? "");
  return host === WEB_DOMAINS[0] || host.endsWith(`.${WEB_DOMAINS[0]}`);
}

function parseHostList(text: string): string[] {
  return text
    .split(",")
    .map((entry) => entry.trim())
    .filter(Boolean);
}

export function normalizeHostname(host: string): string {
  return host.trim().toLowerCase().replace(/\.+$/, "");
}

export const isLoopbackHost = (host: string): boolean =>
  ["localhost", "127.0.0.1", "::1", "[::1]"].includes(host.toLowerCase());

function isThirdPartyUrl(text: string): boolean {
  const url = parseUrl(text);
  return url !== null && !isFirstPartyHost(url.hostname);
}

/** The desktop shell's proxy for API requests to foreign hosts. Not cached, because its address may change. */
function getApiProxyBaseUrl(): URL | null {
  return parseUrl(getDesktopBridge()?.getApiProxyUrl?.());
}

const trimPathSlashes = (path: string) => path.replace(/\/+$/, "") || "/";

function isApiProxyUrl(text: string): boolean {
  const [url, proxy] = [parseUrl(text), getApiProxyBaseUrl()];
  return (
    url !== null &&
    proxy !== null &&
    url.origin === proxy.origin &&
    trimPathSlashes(url.pathname) === trimPathSlashes(proxy.pathname)
  );
}

/** Returns the URL that fetches `target` through the proxy. */
export function wrapWithProxy(target: string, proxy: URL): string {
  const url = new URL(proxy);
  url.searchParams.set("target", target);
  return url.href;
}

/** The proxy through which an API address must be fetched, if any. */
export function getApiProxyFor(url: string): URL | null {
  return isThirdPartyUrl(url) && !isApiProxyUrl(url) ? getApiProxyBaseUrl() : null;
}
