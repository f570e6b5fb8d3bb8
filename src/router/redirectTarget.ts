import { parseUrl } from "@/core/util/parseUrl";
import { appHistory } from "./history";
import { Routes } from "./Routes";

/** Pages that redirect a signed-in user themselves; as a target they would cause a loop. */
const FORWARDING = /^\/(login|register)\/*$/;

/** The path of an address from outside, if it lies inside this app. */
export function toAppPath(wanted: string | null | undefined): string | null {
  const { origin } = appHistory.location;
  const url = parseUrl(wanted ?? "", origin);
  const isAllowed =
    wanted && url?.origin === origin && !FORWARDING.test(url.pathname) && !Routes.isServerPath(url.pathname);
  // A path that begins with two slashes would be read as another host, and that of a "blob:" is a whole address.
  return isAllowed && /^\/(?!\/)/.test(url.pathname) ? url.pathname + url.search + url.hash : null;
}

/** Validates the redirect after sign-in. */
export const redirectTarget = (wanted: string | null | undefined): string => toAppPath(wanted) ?? Routes.ME;
