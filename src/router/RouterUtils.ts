import { appHistory } from "./history";

const isElsewhere = (path: string) => appHistory.location.pathname !== path;

/** Navigates synchronously: on return, the router and its subscribers are up to date. */
export function transitionTo(path: string): void {
  if (isElsewhere(path)) appHistory.push(new URL(path, appHistory.location.origin));
}

/** Like `transitionTo`, but replaces the current history entry. */
export function replaceWith(path: string, state?: unknown): void {
  if (state || isElsewhere(path)) appHistory.replace(new URL(path, appHistory.location.origin), state);
}
