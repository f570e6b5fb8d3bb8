import { appHistory } from "./history";
import { replaceWith } from "./RouterUtils";
import { Routes } from "./Routes";

/** Returns the path of a channel's list, which phones show as a separate page. Returns null for other pages. */
function getListPath(path: string): string | null {
  if (path !== Routes.ME && path.startsWith(`${Routes.ME}/`)) return Routes.ME;
  const segments = path.split("/");
  return Routes.isGuildChannelRoute(path) && segments.length >= 4 ? segments.slice(0, 3).join("/") : null;
}

/** Goes to a path so that on phones Back leads from a channel to its list, whatever was shown before. */
export function navigateWithBackStack(path: string, isPhoneLayout: boolean): void {
  const parent = isPhoneLayout ? getListPath(path) : null;
  if (!parent) {
    replaceWith(path);
    return;
  }
  replaceWith(parent);
  appHistory.push(new URL(path, appHistory.location.origin));
}

/** Leaves a channel for its list on a phone, so that Back doesn't lead into the channel again. */
export function returnToList(listPath: string): void {
  const { earlierPaths } = appHistory;
  const index = earlierPaths.findLastIndex((path) => !path.startsWith(`${listPath}/`));
  if (earlierPaths[index] === listPath) appHistory.go(index - earlierPaths.length);
  else replaceWith(listPath);
}
