import { isObject } from "@/core/wire/normalize/fields";

/** A click on a notification. The URL comes from outside the app, and isn't validated yet. */
export interface NavigationRequest {
  url: string;
  targetUserId?: string;
}

let listener: ((request: NavigationRequest) => void) | undefined;
/** Requests from before the listener is set: a tap on a notification may have started the app. */
const queued: NavigationRequest[] = [];

export function requestNavigation(request: NavigationRequest | null): void {
  if (!request) return;
  if (listener) listener(request);
  else queued.push(request);
}

export function setNavigationListener(next: (request: NavigationRequest) => void): void {
  listener = next;
  for (const request of queued.splice(0)) next(request);
}

/** Returns the first of the named fields that is a non-empty string. */
export function readText(data: unknown, ...names: string[]): string | undefined {
  const values = isObject(data) ? names.map((name) => data[name]) : [];
  return values.find((value): value is string => typeof value === "string" && value !== "");
}

export function readNotificationTarget(data: unknown): NavigationRequest | null {
  const url = readText(data, "url", "deep_link", "path");
  return url ? { url, targetUserId: readText(data, "target_user_id", "targetUserId") } : null;
}
