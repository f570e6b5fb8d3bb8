import type { RuntimeConfigSnapshot } from "@/core/instance/RuntimeConfigStore";
import { AppStorage, WindowStorage } from "@/core/storage/AppStorage";
import type { Id } from "@/core/wire/common";

export interface StoredSession {
  token: string;
  userId: Id | null;
  instance: RuntimeConfigSnapshot | null;
}

/**
 * The key of this window's own session. It survives a reload, a restart of the browser that restores the window, and a
 * later login of the same account in another window.
 */
const WINDOW_SESSION = "session";
/** Replaces the window's session after a sign-out, so that the next page load doesn't use another window's session. */
const SIGNED_OUT = "signed out";

/** The key of an account's latest login. It ends with the user id, so `eraseAccountEntries` erases the login. */
const sessionKeyOf = (userId: Id) => `session:${userId}`;

function readKey(key: string) {
  const value = AppStorage.getItem(key);
  return value && value !== "undefined" && value !== "null" ? value : null;
}

/** The session that a new window starts with, whichever window stored it. */
export function readDefaultSession(): StoredSession | null {
  const token = readKey("token");
  return token ? { token, userId: readKey("userId"), instance: AppStorage.getJSON("runtimeConfig") } : null;
}

/** Stores the session for new windows. As every window may do so, token, user and instance are written together. */
export function writeDefaultSession(session: StoredSession | null) {
  // Writing the same session again would remove it for a moment, and a window opened then would show the sign-in form.
  if (JSON.stringify(session) === JSON.stringify(readDefaultSession())) return;
  // The token is removed first and written last, so that a failed write can't leave it with the wrong instance.
  for (const key of ["token", "userId", "runtimeConfig"]) AppStorage.removeItem(key);
  if (!session) return;
  AppStorage.setJSON("runtimeConfig", session.instance);
  if (session.userId) AppStorage.setItem("userId", session.userId);
  if (AppStorage.getItem("runtimeConfig")) AppStorage.setItem("token", session.token);
}

/** The account's latest login, whichever window has made or renewed it. */
export const readLatestLogin = (userId: Id) => AppStorage.getJSON<StoredSession>(sessionKeyOf(userId));

/** Returns the session that this window had before a reload, else the one that new windows start with. */
export function readWindowSession(): StoredSession | null {
  if (WindowStorage.getItem(WINDOW_SESSION) === SIGNED_OUT) {
    WindowStorage.removeItem(WINDOW_SESSION);
    return null;
  }
  const own = WindowStorage.getJSON<StoredSession>(WINDOW_SESSION);
  const stored = readDefaultSession();
  if (!own?.userId) return stored;
  // If no login of the account is stored, it was signed out on this device, and the window's session no longer counts.
  return stored?.userId === own.userId || readLatestLogin(own.userId) ? own : null;
}

/**
 * Stores this window's session and returns the account's latest login. Only a new login replaces the latest one:
 * another window may have renewed the login while this window was disconnected and still uses the old one.
 */
export function writeWindowSession(session: StoredSession, isNewLogin: boolean): StoredSession {
  const { userId, token } = session;
  WindowStorage.setJSON(WINDOW_SESSION, session);
  // Until the gateway sends the user id, a reload finds this session with `readDefaultSession`.
  if (!userId) return session;
  const latest = readLatestLogin(userId);
  if (latest && latest.token !== token && !isNewLogin) return latest;
  AppStorage.setJSON(sessionKeyOf(userId), session);
  return session;
}

/** Deletes this window's session. A newer login that another window has made for the account stays. */
export function forgetSession({ token, userId }: Pick<StoredSession, "token" | "userId">) {
  WindowStorage.setItem(WINDOW_SESSION, SIGNED_OUT);
  if (readDefaultSession()?.token === token) writeDefaultSession(null);
  if (userId && readLatestLogin(userId)?.token === token) AppStorage.removeItem(sessionKeyOf(userId));
}

/** Signs the account out for every page that is opened from now on. */
export function forgetStoredLogin(userId: Id) {
  if (readDefaultSession()?.userId === userId) writeDefaultSession(null);
  AppStorage.removeItem(sessionKeyOf(userId));
}
