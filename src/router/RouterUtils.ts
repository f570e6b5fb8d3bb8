import { appHistory } from "./history";

const isElsewhere = (path: string) => appHistory.location.pathname !== path;

/** Goes to a path of the app. When this returns, the router and all that follows it are there. */
export function transitionTo(path: string): void {
  if (isElsewhere(path)) appHistory.push(new URL(path, appHistory.location.origin));
}

/** The same, in place of the current entry of the history: Back doesn't come by here again. */
export function replaceWith(path: string): void {
  if (isElsewhere(path)) appHistory.replace(new URL(path, appHistory.location.origin));
}
