import { createHash, createHmac, randomBytes } from "node:crypto";
import type { Id } from "../../src/core/wire/common.ts";
import { dispatch } from "../gateway/broadcast.ts";
import { endSession } from "../gateway/sessions.ts";
import { type Login, state } from "../state.ts";

// The key is fixed, so that tokens survive a restart of the server.
const sign = (text: string): string => createHmac("sha256", "nembra").update(text).digest("base64url").slice(0, 27);

export interface Device {
  os: string;
  platform: string;
}

export function openLogin(userId: Id, device: Device): Login {
  const text = `${userId}.${randomBytes(12).toString("base64url")}`;
  return keep(`${text}.${sign(text)}`, userId, device);
}

function keep(token: string, userId: Id, device: Device): Login {
  const hash = createHash("sha256").update(token).digest("base64url");
  const login = { token, hash, userId, lastUsedAt: Date.now(), ...device };
  state.logins.set(token, login);
  return login;
}

export function findLogin(token: string): Login | undefined {
  const login = state.logins.get(token);
  if (login || state.endedTokens.has(token)) return login;
  const [userId = "", nonce, signature] = token.split(".");
  const isOurs = state.accounts.has(userId) && signature === sign(`${userId}.${nonce}`);
  return isOurs ? keep(token, userId, { os: "Unknown", platform: "web" }) : undefined;
}

/** Signs a device out and closes its gateway socket with 4004. */
export function endLogin(login: Login): void {
  state.logins.delete(login.token);
  state.endedTokens.add(login.token);
  for (const [id, subscription] of state.subscriptions)
    if (subscription.login === login) state.subscriptions.delete(id);
  for (const session of state.sessions.values()) {
    if (session.login !== login) continue;
    session.socket?.close(4004, "Signed out");
    endSession(session);
  }
}

/** Rotates a device's token. The old one stays valid for a minute, for requests in flight. */
export function replaceLogin(login: Login, device: Device): Login {
  const renewed = openLogin(login.userId, device);
  for (const subscription of state.subscriptions.values())
    if (subscription.login === login) subscription.login = renewed;
  for (const session of state.sessions.values()) {
    if (session.login !== login) continue;
    session.login = renewed;
    dispatch(session, "AUTH_SESSION_CHANGE", {
      new_token: renewed.token,
      new_auth_session_id_hash: renewed.hash,
    });
  }
  login.isReplaced = true;
  setTimeout(() => endLogin(login), 60_000).unref();
  return renewed;
}

export const loginsOf = (userId: Id): Login[] => [...state.logins.values()].filter((login) => login.userId === userId);
