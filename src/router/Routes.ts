import { RuntimeConfigStore } from "@/core/instance/RuntimeConfigStore";

/** Returns a function that builds the URL of a page on the instance's public site. */
const marketing = (page: string) => () => `${RuntimeConfigStore.marketingEndpoint}/${page}`;

/** Encodes a path segment. "@me" and "@favorites" stay as they are. */
const segment = (text: string) => encodeURIComponent(text).replace(/^%40/, "@");

const path = (...segments: string[]) => `/${segments.map(segment).join("/")}`;

const AUTH_PATHS = [
  "/login",
  "/register",
  "/forgot",
  "/reset",
  "/verify",
  "/authorize-ip",
  "/pending",
  "/wasntme",
  "/oauth2/authorize",
  "/report",
  "/invite/",
  "/gift/",
  "/gifts/",
  "/theme/",
];

const SPECIAL_PAGES = ["/bookmarks", "/mentions", "/discover", "/notifications", "/you"];

/** Paths that the server handles on the app's own host. */
const SERVER_PATH = /^\/(api|media|s3|dl|www|outside)(\/|$)/;

/** The app's paths: constants, builders and predicates. */
export const Routes = {
  HOME: "/",
  LOGIN: "/login",
  REGISTER: "/register",
  FORGOT_PASSWORD: "/forgot",
  RESET_PASSWORD: "/reset",
  VERIFY_EMAIL: "/verify",
  AUTHORIZE_IP: "/authorize-ip",
  EMAIL_REVERT: "/wasntme",
  PENDING_VERIFICATION: "/pending",
  OAUTH_AUTHORIZE: "/oauth2/authorize",
  ME: "/channels/@me",
  BOOKMARKS: "/bookmarks",
  MENTIONS: "/mentions",
  DISCOVERY: "/discover",
  NOTIFICATIONS: "/notifications",
  YOU: "/you",
  REPORT: "/report",
  PREMIUM_CALLBACK: "/premium-callback",

  /** The path of a channel, DM or group, or of one of its messages. */
  channel: ({ id, guildId }: { id: string; guildId?: string | null }, messageId?: string) =>
    path("channels", guildId || "@me", id, ...(messageId ? [messageId] : [])),
  dmChannel: (channelId: string): string => Routes.channel({ id: channelId }),
  favoritesChannel: (channelId: string | null | undefined): string => Routes.guildChannel("@favorites", channelId),
  favoritesChannelMessage: (channelId: string, messageId: string) =>
    path("channels", "@favorites", channelId, messageId),
  guildChannel: (guildId: string, channelId?: string | null) =>
    channelId ? path("channels", guildId, channelId) : path("channels", guildId),
  inviteRegister: (code: string) => path("invite", code),
  inviteLogin: (code: string) => path("invite", code, "login"),
  giftRegister: (code: string) => path("gift", code),
  giftLogin: (code: string) => path("gift", code, "login"),
  theme: (themeId: string) => path("theme", themeId),
  themeRegister: (themeId: string) => path("theme", themeId),
  themeLogin: (themeId: string) => path("theme", themeId, "login"),
  /** The sign-in page, which leads back to `target` afterwards. */
  login: (target?: string) => (target ? `/login?redirect_to=${encodeURIComponent(target)}` : "/login"),
  /** The sign-in page for a handoff: it ends with a code that signs in another client. */
  handoffLogin: (email?: string) => `/login?desktop_handoff=1${email ? `&email=${encodeURIComponent(email)}` : ""}`,
  isHandoff: (search: URLSearchParams) => search.get("desktop_handoff") === "1",

  terms: marketing("terms"),
  privacy: marketing("privacy"),
  guidelines: marketing("guidelines"),
  careers: marketing("careers"),
  partners: marketing("partners"),
  bugs: marketing("bugs"),
  download: marketing("download"),
  help: marketing("help"),
  orvanite: marketing("orvanite"),
  orvaniteLumenary: marketing("orvanite#lumenary"),

  isSpecialPage: (pathname: string) => SPECIAL_PAGES.includes(pathname),
  isDMRoute: (pathname: string) => pathname.startsWith("/channels/@me"),
  isFavoritesRoute: (pathname: string) => pathname.startsWith("/channels/@favorites"),
  isChannelRoute: (pathname: string) => pathname.startsWith("/channels/"),
  isGuildChannelRoute: (pathname: string) =>
    Routes.isChannelRoute(pathname) && !Routes.isDMRoute(pathname) && !Routes.isFavoritesRoute(pathname),
  /** Sign-in, registration and other pages outside the signed-in app. */
  isAuthRoute: (pathname: string) => AUTH_PATHS.some((start) => pathname.startsWith(start)),
  /** The channel list of a community, of DMs and groups, or of the favorites. On phones, it is a separate page. */
  isListRoute: (pathname: string) => Routes.isChannelRoute(pathname) && pathname.split("/").length === 3,
  /** Pages that show the bottom navigation on phones. */
  hasBottomNavigation: (pathname: string) =>
    [Routes.DISCOVERY, Routes.NOTIFICATIONS, Routes.YOU].includes(pathname) ||
    Routes.isFavoritesRoute(pathname) ||
    Routes.isListRoute(pathname),
  isServerPath: (pathname: string) => SERVER_PATH.test(pathname),
};
