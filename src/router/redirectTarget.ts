import { parseUrl } from "@/core/util/parseUrl";
import { appHistory } from "./history";
import { Routes } from "./Routes";

/** Pages that send a signed-in visitor on to their own target: leading there would lead round in circles. */
const FORWARDING = [Routes.LOGIN, Routes.REGISTER];

/** Where an address may send people after signing in: only inside this app, whatever a link says. */
export function redirectTarget(wanted: string | null | undefined): string {
  const { origin } = appHistory.location;
  const url = parseUrl(wanted ?? "", origin);
  const isAllowed =
    wanted && url?.origin === origin && !FORWARDING.includes(url.pathname) && !Routes.isServerPath(url.pathname);
  // A path that begins with two slashes would be read as another host.
  return isAllowed && !url.pathname.startsWith("//") ? url.pathname + url.search + url.hash : Routes.ME;
}
