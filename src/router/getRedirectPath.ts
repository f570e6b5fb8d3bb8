import { parseUrl } from "@/core/util/parseUrl";
import { appHistory } from "./history";
import { Routes } from "./Routes";

/** Pages that redirect a signed-in user. A redirect to one of them would cause a loop. */
const FORWARDING = /^\/(login|register)\/*$/;

/** Returns the path of a URL that comes from outside, or null if it isn't a page of this app. */
export function toAppPath(wanted: string | null | undefined): string | null {
  const { origin } = appHistory.location;
  const url = parseUrl(wanted ?? "", origin);
  const isAllowed =
    wanted && url?.origin === origin && !FORWARDING.test(url.pathname) && !Routes.isServerPath(url.pathname);
  // A path that begins with two slashes would be read as another host, and the path of a "blob:" URL is a whole URL.
  return isAllowed && /^\/(?!\/)/.test(url.pathname) ? url.pathname + url.search + url.hash : null;
}

/** Returns the path to open after sign-in: `wanted` if it is a page of this app, or else the home page. */
export const getRedirectPath = (wanted: string | null | undefined): string => toAppPath(wanted) ?? Routes.ME;
