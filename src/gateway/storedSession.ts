import type { RuntimeConfigSnapshot } from "@/core/instance/RuntimeConfigStore";
import { AppStorage, WindowStorage } from "@/core/storage/AppStorage";
import type { Id } from "@/core/wire/common";

export interface StoredSession {
  token: string;
  userId: Id | null;
  instance: RuntimeConfigSnapshot | null;
}

/**
 * This window's own session, which outlives a reload, a restart of the browser that brings the window back, and a later
 * login of the same account in another window.
 */
const WINDOW_SESSION = "session";
/** In its place, until the next load of the page, which is not to take up another window's session. */
const SIGNED_OUT = "signed out";

/** Erased with all else that the device keeps of the account. */
const sessionKeyOf = (userId: Id) => `session:${userId}`;

function readKey(key: string) {
  const value = AppStorage.getItem(key);
  return value && value !== "undefined" && value !== "null" ? value : null;
}

/** The session that a new window starts with, whichever window stored it. */
export function readStoredSession(): StoredSession | null {
  const token = readKey("token");
  return token ? { token, userId: readKey("userId"), instance: AppStorage.getJSON("runtimeConfig") } : null;
}

/** Windows store theirs by turns, so token, user and instance are only ever written together. */
export function writeStoredSession(session: StoredSession | null) {
  // A window that opens while it is written anew would find none, and ask who is there.
  if (JSON.stringify(session) === JSON.stringify(readStoredSession())) return;
  // The token goes first and comes last: where a write fails, none is left beside the wrong instance.
  for (const key of ["token", "userId", "runtimeConfig"]) AppStorage.removeItem(key);
  if (!session) return;
  AppStorage.setJSON("runtimeConfig", session.instance);
  if (session.userId) AppStorage.setItem("userId", session.userId);
  if (AppStorage.getItem("runtimeConfig")) AppStorage.setItem("token", session.token);
}

/** The account's latest login, whichever window has made or renewed it. */
export const readSessionOf = (userId: Id) => AppStorage.getJSON<StoredSession>(sessionKeyOf(userId));

/** What this window had before it was loaded anew, else what a new one starts with. */
export function readWindowSession(): StoredSession | null {
  if (WindowStorage.getItem(WINDOW_SESSION) === SIGNED_OUT) {
    WindowStorage.removeItem(WINDOW_SESSION);
    return null;
  }
  const own = WindowStorage.getJSON<StoredSession>(WINDOW_SESSION);
  const stored = readStoredSession();
  if (!own?.userId) return stored;
  // Otherwise the account was signed out on this device, whatever the window still knows.
  return stored?.userId === own.userId || readSessionOf(own.userId) ? own : null;
}

/**
 * Returns the account's latest login. Only a new one replaces another: while this window was cut off, a different one may
 * have renewed the login, and the old one works for a while longer.
 */
export function writeWindowSession(session: StoredSession, isNewLogin: boolean): StoredSession {
  const { userId, token } = session;
  WindowStorage.setJSON(WINDOW_SESSION, session);
  // Until the gateway tells whose token it is, a reload finds it as the one stored last.
  if (!userId) return session;
  const latest = readSessionOf(userId);
  if (latest && latest.token !== token && !isNewLogin) return latest;
  AppStorage.setJSON(sessionKeyOf(userId), session);
  return session;
}

/** Another window may have signed in to the same account anew, whose token stays. */
export function forgetSession({ token, userId }: Pick<StoredSession, "token" | "userId">) {
  WindowStorage.setItem(WINDOW_SESSION, SIGNED_OUT);
  if (readStoredSession()?.token === token) writeStoredSession(null);
  if (userId && readSessionOf(userId)?.token === token) AppStorage.removeItem(sessionKeyOf(userId));
}

/** Signs the account out for every page that is opened from now on. */
export function forgetStoredLogin(userId: Id) {
  if (readStoredSession()?.userId === userId) writeStoredSession(null);
  AppStorage.removeItem(sessionKeyOf(userId));
}
