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
  /** If absent, READY brings it. */
  userId?: Id;
  /** Where the token comes from, and the account lives. */
  instance: RuntimeConfigSnapshot;
  /** Where to go with it. */
  path?: string;
}

/** The accounts of this device, for the views that switch between them. */
export const AccountManager = {
  get currentUserId() {
    return SessionManager.userId;
  },

  /** The one used last comes first. */
  get orderedAccounts() {
    return DeviceAccounts.all;
  },

  get isSwitching() {
    return SessionManager.isSwitching;
  },

  get isLoading() {
    return SessionManager.isSwitching || SessionManager.isLoggingOut;
  },

  /** The token of a stored account, to hand a sign-in over to another program. */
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

  /** Adopts an account that has just signed in. */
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

  /** Disables or deletes the account by `request`. If that fails, the account stays signed in. */
  async closeAccount(way: "disable" | "delete", request: () => Promise<unknown>) {
    await SessionManager.closeAccount(() => request().then(leaveAccount));
    await restartSignedOut(`/login?closed=${way}`);
  },
};

/** A hook that fails or hangs doesn't hold up the change of account. */
async function leaveAccount() {
  try {
    const hooks = await loadSessionHooks();
    await Promise.race([hooks.leaveAccount?.(), new Promise((resolve) => setTimeout(resolve, HOOK_TIMEOUT_MS))]);
  } catch (error) {
    log.warn("leaveAccount failed", error);
  }
}
