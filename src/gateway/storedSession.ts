// The session that the next window starts with. All windows share it, so token, user and instance are only ever
// written together: a token beside another account's instance would be sent there.
import type { RuntimeConfigSnapshot } from "@/core/instance/RuntimeConfigStore";
import { AppStorage } from "@/core/storage/AppStorage";
import type { Id } from "@/core/wire/common";

export interface StoredSession {
  token: string;
  userId: Id | null;
  instance: RuntimeConfigSnapshot | null;
}

const SIGNED_OUT = "signedOut";

function readKey(key: string) {
  const value = AppStorage.getItem(key);
  return value && value !== "undefined" && value !== "null" ? value : null;
}

export function readStoredSession(): StoredSession | null {
  const token = readKey("token");
  return token ? { token, userId: readKey("userId"), instance: AppStorage.getJSON("runtimeConfig") } : null;
}

export function writeStoredSession(session: StoredSession | null) {
  // The token goes first and comes last: where a write fails, none is left beside the wrong instance.
  for (const key of ["token", "userId", "runtimeConfig"]) AppStorage.removeItem(key);
  if (!session) return;
  AppStorage.setJSON("runtimeConfig", session.instance);
  if (session.userId) AppStorage.setItem("userId", session.userId);
  if (AppStorage.getItem("runtimeConfig")) AppStorage.setItem("token", session.token);
}

/** Marks this window alone, so that the reload after a sign-out doesn't take up another window's session. */
export function markWindowSignedOut() {
  try {
    sessionStorage.setItem(SIGNED_OUT, "1");
  } catch {
    // Without storage there is no session to take up.
  }
}

/** Reads and removes that mark. */
export function takeSignedOutMark(): boolean {
  try {
    const isMarked = sessionStorage.getItem(SIGNED_OUT) !== null;
    sessionStorage.removeItem(SIGNED_OUT);
    return isMarked;
  } catch {
    return false;
  }
}
