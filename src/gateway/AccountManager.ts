import type { RuntimeConfigSnapshot } from "@/core/instance/RuntimeConfigStore";
import { Logger } from "@/core/util/Logger";
import type { Id } from "@/core/wire/common";
import { replaceWith } from "@/router/RouterUtils";
import { ConnectionStore } from "./ConnectionStore";
import { DeviceAccounts } from "./DeviceAccounts";
import { restartSignedOut } from "./restartSignedOut";
import { SessionManager } from "./SessionManager";
import { loadSessionHooks } from "./sessionHooks";

const log = new Logger("AccountManager");
const HOOK_TIMEOUT_MS = 3000;

export interface NewSession {
  token: string;
  /** If absent, it is taken from READY. */
  userId?: Id;
  /** The instance that issued the token and has the account. */
  instance: RuntimeConfigSnapshot;
  /** The path to open after the sign-in. */
  path?: string;
}

/** The accounts of this device, for the views that switch between them. */
export const AccountManager = {
  get currentUserId() {
    return SessionManager.userId;
  },

  /** The account used last comes first. */
  get orderedAccounts() {
    return DeviceAccounts.all;
  },

  get isSwitching() {
    return SessionManager.isSwitching;
  },

  get isLoading() {
    return SessionManager.isSwitching || SessionManager.isLoggingOut;
  },

  /** Returns a stored account after checking its token. `HandoffLogin` then creates a login code for it. */
  async generateTokenForAccount(userId: Id) {
    const account = DeviceAccounts.get(userId);
    if (!account) throw new Error(`No stored data found for account ${userId}`);
    await DeviceAccounts.assertValid(account);
    return account;
  },

  async switchToAccount(userId: Id) {
    await SessionManager.switchAccount(userId, leaveAccount);
    void ConnectionStore.startSession();
    replaceWith("/channels/@me");
  },

  /** Switches to an account that has just signed in. */
  async switchToNewAccount({ token, userId, instance, path = "/channels/@me" }: NewSession) {
    await SessionManager.login(token, userId, instance, leaveAccount);
    void ConnectionStore.startSession();
    replaceWith(path);
  },

  removeStoredAccount(userId: Id): Promise<void> {
    return userId === SessionManager.userId ? this.logout() : SessionManager.removeAccount(userId);
  },

  async logout() {
    if (await SessionManager.logout(leaveAccount)) await restartSignedOut("/login");
  },

  /** Signs out after `request` has disabled or deleted the account. If the request fails, it stays signed in. */
  async closeAccount(way: "disable" | "delete", request: () => Promise<unknown>) {
    await SessionManager.closeAccount(() => request().then(leaveAccount));
    await restartSignedOut(`/login?closed=${way}`);
  },
};

/** Sends pending changes before the account is left. A failure or a long wait doesn't prevent leaving it. */
async function leaveAccount() {
  try {
    const hooks = await loadSessionHooks();
    await Promise.race([hooks.leaveAccount?.(), new Promise((resolve) => setTimeout(resolve, HOOK_TIMEOUT_MS))]);
  } catch (error) {
    log.warn("leaveAccount failed", error);
  }
}
