import { t } from "@lingui/core/macro";
import { action, autorun, computed, observable, runInAction } from "mobx";
import { HTTPResponseError } from "@/core/http/HTTPResponseError";
import { type ApiCaller, HttpClient } from "@/core/http/HttpClient";
import { createAbortError } from "@/core/http/httpTransport";
import { PublicEnv } from "@/core/instance/PublicEnv";
import { type ApiOwner, type RuntimeConfigSnapshot, RuntimeConfigStore } from "@/core/instance/RuntimeConfigStore";
import { getPage } from "@/core/shell/environment";
import { AccountStorage, type StoredAccount } from "@/core/storage/AccountStorage";
import { forgetEntries, forgetPeople } from "@/core/storage/persistStore";
import { Logger } from "@/core/util/Logger";
import { currentUserId } from "@/core/window/currentUserId";
import { holdAccount, isAccountInUse } from "@/core/window/openWindows";
import { WindowStore } from "@/core/window/WindowStore";
import type { Id } from "@/core/wire/common";
import type { PrivateUser } from "@/core/wire/users";
import { replaceWith } from "@/router/RouterUtils";
import { ExplainedError } from "@/uikit/forms/describeFormError";

import { SessionExpiredError } from "./SessionExpiredError";
import { loadSessionHooks, type SessionHooks } from "./sessionHooks";
import {
  forgetSession,
  forgetStoredLogin,
  markWindowSignedOut,
  readSessionOf,
  readStoredSession,
  readWindowSession,
  writeStoredSession,
  writeWindowSession,
} from "./storedSession";

/** An account that is signed in on this device. */
export type SessionAccount = StoredAccount & { isValid: boolean };

/** What one window tells the others after it has changed the stored accounts. */
interface AccountChange {
  userId: Id;
  /** `refused`: it stays listed, but has to sign in again. */
  change: "stored" | "refused" | "removed";
}

const log = new Logger("SessionManager");

/** A new password ends the other logins a moment before the window that changed it can store the new one. */
const RENEWAL_MS = 1000;

/** Any stored account as the caller of a request. Old entries name no instance: they are from the home one. */
const toCaller = ({ token, instance }: Pick<SessionAccount, "token" | "instance">): ApiCaller => ({
  token,
  api: instance?.apiEndpoint.replace(/\/+$/, "") || PublicEnv.PUBLIC_BOOTSTRAP_API_ENDPOINT,
});

/** Owns this window's token, account and instance, and the list of the device's accounts, which all windows share. */
export const SessionManager = new (class SessionManager {
  @observable accessor state: "idle" | "authenticated" | "switching" | "logging_out" = "idle";
  @observable accessor token: string | null = null;
  @observable accessor isInitialized = false;
  /** Where the token belongs, and it goes nowhere else. */
  instance: RuntimeConfigSnapshot | null = null;

  private readonly byId = observable.map<Id, SessionAccount>([], { deep: false });
  /** Serializes sign-in, switch and sign-out. */
  private tail: Promise<unknown> = Promise.resolve();
  private endConnection = () => {};
  private otherWindows: BroadcastChannel | undefined;

  constructor() {
    HttpClient.setSessionProvider(() =>
      this.token ? toCaller({ token: this.token, instance: this.instance ?? undefined }) : null,
    );
    HttpClient.setLoginRenewal((refusedToken) => this.token !== refusedToken || this.takeOverRenewal());
    RuntimeConfigStore.setConnectListener(() => this.handleInstanceFetched());
  }

  /** It lies with the storage, which keeps an account's entries apart from those of others. */
  get userId(): Id | null {
    return currentUserId.get();
  }

  private set userId(userId: Id | null) {
    currentUserId.set(userId);
  }

  @computed get isAuthenticated() {
    return this.state === "authenticated";
  }

  @computed get isSwitching() {
    return this.state === "switching";
  }

  @computed get isLoggingOut() {
    return this.state === "logging_out";
  }

  /** The one used last comes first. */
  @computed get accounts(): SessionAccount[] {
    return [...this.byId.values()].sort((a, b) => b.lastActive - a.lastActive);
  }

  @computed get currentAccount(): SessionAccount | null {
    return (this.userId && this.byId.get(this.userId)) || null;
  }

  /** Registers the callback that closes the connection and empties the account stores. */
  onSessionEnd(endConnection: () => void) {
    this.endConnection = endConnection;
  }

  /** Who is signed in is known at once; the other accounts of this device follow. */
  @action initialize() {
    if (this.isInitialized) return;
    this.isInitialized = true;
    const stored = readWindowSession();
    if (stored) {
      RuntimeConfigStore.applySnapshot({ ...RuntimeConfigStore.getSnapshot(), ...stored.instance });
      this.token = stored.token;
      this.userId = stored.userId;
      this.instance = RuntimeConfigStore.getSnapshot();
      this.state = "authenticated";
      HttpClient.startSession();
    }
    this.tail = this.loadStoredAccounts();
  }

  /** Keeps this window's account and the shared list right while other windows sign in and out. */
  followOtherWindows() {
    this.otherWindows = new BroadcastChannel("accounts");
    this.otherWindows.onmessage = ({ data }) => void this.runExclusive(() => this.handleAccountChange(data));
    autorun(() => holdAccount(this.userId));
    // A new window begins with the account that was used last: a link opens for whoever has clicked it.
    const markUsed = () => {
      const lastId = readStoredSession()?.userId;
      // Null is that of a login of which the gateway hasn't said yet whose it is.
      const own = lastId !== null && lastId !== this.userId && this.userId && readSessionOf(this.userId);
      if (own) writeStoredSession(own);
    };
    addEventListener("focus", markUsed);
    addEventListener("pointerdown", markUsed, true);
    // One that is closed behind the window in use was not used last.
    addEventListener("pagehide", () => WindowStore.visible && markUsed());
  }

  /**
   * Signs an account in beside the stored ones. Without `userId`, READY brings it. `leave` is awaited while the present
   * account is still signed in.
   */
  login(token: string, userId: Id | null = null, instance = RuntimeConfigStore.getSnapshot(), leave = async () => {}) {
    return this.runExclusive(async () => {
      if (userId && !this.isFree(userId, instance)) {
        throw new ExplainedError(t`An account of another instance has the same ID. Sign out of that one first.`);
      }
      if (this.token) await leave();
      if (!userId || userId !== this.userId) {
        await this.stashCurrentAccount();
        this.endSession();
        RuntimeConfigStore.applySnapshot(instance);
      }
      this.adopt(token, userId);
      await this.stashCurrentAccount();
    });
  }

  /** `leave` is awaited once the other account is known to be good, and while this one is still signed in. */
  switchAccount(userId: Id, leave: () => Promise<void>) {
    return this.runExclusive(async () => {
      if (userId === this.userId) return;
      const account = this.byId.get(userId);
      if (!account) throw new Error(`No account found for ${userId}`);
      const { state } = this;
      this.setState("switching");
      let instance: RuntimeConfigSnapshot;
      try {
        await this.assertValid(account);
        instance = account.instance ?? (await RuntimeConfigStore.fetchHome());
      } catch (error) {
        log.error("Failed to switch account", error);
        this.setState(state);
        throw error;
      }
      if (this.token) {
        await this.stashCurrentAccount();
        await leave();
      }
      this.endSession();
      RuntimeConfigStore.applySnapshot(instance);
      this.adopt(account.token, userId);
      await this.stashCurrentAccount();
    });
  }

  /**
   * With `everyone`, the other accounts of this device are signed out as well. `leave` is awaited while the account is
   * still signed in. Answers whether this window is signed out: where a change to another account was under way, the
   * former one goes, and the window keeps the new one.
   */
  logout(everyone = false, leave = async () => {}): Promise<boolean> {
    const { userId: meantId } = this;
    return this.runExclusive(async () => {
      const { userId, token } = this;
      if (!token) return true;
      const former = !everyone && meantId && meantId !== userId && this.byId.get(meantId);
      if (former) {
        await this.revoke(former);
        return false;
      }
      this.setState("logging_out");
      await this.loadStoredAccounts();
      const others = everyone ? this.accounts.filter((account) => account.userId !== userId) : [];
      await Promise.all([userId, ...others.map((account) => account.userId)].map((id) => id && this.forgetLogin(id)));
      await leave();
      await Promise.all(others.map((account) => this.revoke(account)));
      const request = { url: "/auth/logout", timeout: 5000, keepalive: true, failImmediatelyWhenRateLimited: true };
      await HttpClient.post(request).catch((error) => log.warn("Logout request failed", error));
      this.signOut();
      if (userId) await this.forget(userId, token);
      await this.clearDeviceIfUnused();
      return true;
    });
  }

  /**
   * Runs a request that ends all of the account's sessions, then removes the account from this device. The gateway's
   * refusal may come before the answer; it waits its turn, and so can't leave the account listed as expired.
   */
  closeAccount(request: () => Promise<unknown>) {
    const { userId: meantId } = this;
    return this.runExclusive(async () => {
      const { userId, token } = this;
      if (userId !== meantId) throw createAbortError();
      await request();
      this.signOut();
      if (userId && token) await this.forget(userId, token);
      await this.clearDeviceIfUnused();
    });
  }

  /** Signs any account of this device out. */
  async removeAccount(userId: Id) {
    if (userId === this.userId) return void (await this.logout());
    return this.runExclusive(async () => {
      const account = this.byId.get(userId);
      if (account) await this.revoke(account);
      await this.clearDeviceIfUnused();
    });
  }

  /**
   * The gateway refused this token: signs its account out, and answers whether it was still in use. A window that was cut
   * off or asleep while another one's login was renewed goes on with that.
   */
  invalidate(token: string) {
    return this.runExclusive(async () => {
      if (token !== this.token) return false;
      const { userId } = this;
      if (userId && readSessionOf(userId)?.token === token)
        await new Promise((resolve) => setTimeout(resolve, RENEWAL_MS));
      if (this.takeOverRenewal()) return false;
      this.signOut();
      if (userId) await this.markAccountInvalid(userId, token);
      return true;
    });
  }

  /** Goes on with the login that another window has stored meanwhile, if there is one. */
  private takeOverRenewal(): boolean {
    const latest = this.userId && readSessionOf(this.userId)?.token;
    if (!latest || latest === this.token) return false;
    this.handleTokenChange(latest, false);
    return true;
  }

  /** Only a 401 of the account's own server invalidates it; a network failure doesn't. */
  async assertValid(account: SessionAccount) {
    try {
      await HttpClient.get({ url: "/users/@me", caller: toCaller(account) });
    } catch (error) {
      if (!(error instanceof HTTPResponseError) || error.status !== 401) throw error;
      await this.markAccountInvalid(account.userId, account.token);
      throw new SessionExpiredError();
    }
  }

  /**
   * May this window's session be that of this user? Ids are public, and any instance can claim one: it may not take over
   * an account that is known from elsewhere, or become somebody else than who has signed in.
   */
  isOwnUser(userId: Id): boolean {
    return this.userId ? userId === this.userId : !this.instance || this.isFree(userId, this.instance);
  }

  /** READY names the token's user. */
  @action handleReady(user: PrivateUser) {
    const isNewLogin = !this.userId;
    this.userId = user.id;
    this.storeSession({ isForNewWindows: this.isUsedLast(), isNewLogin });
    this.handleUserUpdate(user);
  }

  /** The lists of accounts show their names and pictures without a session. */
  @action handleUserUpdate({ id, username, discriminator, email, avatar }: PrivateUser) {
    this.remember(id, {
      token: this.token!,
      userData: { username, discriminator, email: email ?? undefined, avatar: avatar ?? undefined },
    });
    void this.stashCurrentAccount();
  }

  /** The server has replaced the session's token. */
  @action handleTokenChange(token: string, isNewLogin = true) {
    this.token = token;
    this.storeSession({ isForNewWindows: this.isUsedLast(), isNewLogin });
    void this.stashCurrentAccount();
  }

  /** Keeps the account on this device. Where the device refuses, it stays signed in for as long as the page lives. */
  async stashCurrentAccount() {
    const { userId } = this;
    const { token, instance } = (userId && readSessionOf(userId)) || this;
    if (!token || !userId || !instance || this.isLoggingOut) return;
    this.remember(userId, { token, instance });
    await AccountStorage.stashAccountData(userId, token, this.byId.get(userId)?.userData, instance).catch((error) =>
      log.warn("The account can't be kept on this device", error),
    );
    this.broadcast({ userId, change: "stored" });
  }

  /** Takes over what any window has stored. What this window knows of its own account is newer. */
  private async loadStoredAccounts() {
    const stored = await AccountStorage.getAllAccounts();
    runInAction(() => {
      for (const { userId, token, userData, lastActive, instance, isValid = true } of stored) {
        if (userId === this.userId && this.byId.has(userId)) continue;
        if (token) this.byId.set(userId, { userId, token, userData, lastActive, instance, isValid });
        else log.warn(`Skipping stored account for ${userId} because token is missing`);
      }
    });
  }

  /** The account may have signed in anew in another window, while this one heard how its old login ended. */
  private async hasNewerLogin(userId: Id, token: string): Promise<boolean> {
    await this.loadStoredAccounts();
    const account = this.byId.get(userId);
    return !!account && account.token !== token;
  }

  private async markAccountInvalid(userId: Id, token: string) {
    if (await this.hasNewerLogin(userId, token)) return;
    const account = this.byId.get(userId);
    if (account) runInAction(() => this.byId.set(userId, { ...account, isValid: false }));
    await AccountStorage.updateAccountValidity(userId, false);
    // It may be an old login that has ended, while somebody writes in a window with a newer one.
    if (!(await isAccountInUse(userId))) await this.eraseAccountData(userId);
    this.broadcast({ userId, change: "refused" });
  }

  private broadcast(change: AccountChange) {
    this.otherWindows?.postMessage(change);
  }

  private async handleAccountChange({ userId, change }: AccountChange) {
    const isOwn = change === "removed" && userId === this.userId;
    if (isOwn) this.signOut();
    if (change === "removed") {
      runInAction(() => this.byId.delete(userId));
      forgetEntries(userId);
    }
    if (change === "removed" || (change === "refused" && !(await isAccountInUse(userId))))
      await this.eraseAccountData(userId);
    if (isOwn) {
      await this.clearDeviceIfUnused();
      return restartSignedOut("/login");
    }
    // This window's login is a newer one than the refused, and good.
    if (change === "refused" && userId === this.userId) await this.stashCurrentAccount();
    // The window that left may have been the one whose session was stored.
    if (!readStoredSession()) this.storeSession({ isNewLogin: false });
    await this.loadStoredAccounts();
  }

  /** The account follows what its own instance says of itself, and no other instance. */
  private handleInstanceFetched() {
    if (!this.instance || !RuntimeConfigStore.isSame(this.instance, RuntimeConfigStore)) return;
    this.instance = RuntimeConfigStore.getSnapshot();
    const isForNewWindows = readStoredSession()?.token === this.token;
    this.storeSession({ isForNewWindows, isNewLogin: false });
  }

  /** Where a known account lives. */
  private getInstance(userId: Id): ApiOwner | undefined {
    if (userId === this.userId && this.instance) return this.instance;
    const account = this.byId.get(userId);
    return account && (account.instance ?? { apiEndpoint: "" });
  }

  /**
   * The same id at another instance is somebody else, and the device tells its accounts apart by their ids. One that has
   * expired may give way to the home instance, whose own API may have moved.
   */
  private isFree(userId: Id, instance: ApiOwner): boolean {
    const known = this.getInstance(userId);
    if (!known || RuntimeConfigStore.isSame(known, instance)) return true;
    return this.byId.get(userId)?.isValid === false && RuntimeConfigStore.isHome(instance);
  }

  private runExclusive<Result>(operation: () => Promise<Result>): Promise<Result> {
    this.initialize();
    const run = this.tail.then(operation);
    this.tail = run.catch(() => {});
    return run;
  }

  @action private remember(userId: Id, changes: Partial<SessionAccount> & { token: string }) {
    const former = this.byId.get(userId);
    const userData = changes.userData ?? former?.userData;
    this.byId.set(userId, { ...former, ...changes, userData, userId, lastActive: Date.now(), isValid: true });
  }

  /** Its server may be out of reach: this device forgets the account all the same. */
  private async revoke(account: SessionAccount) {
    await this.forgetLogin(account.userId);
    if (account.isValid) {
      const request = { url: "/auth/logout", caller: toCaller(account), timeout: 5000, keepalive: true };
      await HttpClient.post(request).catch((error) => log.warn("Logout request failed", error));
    }
    await this.forget(account.userId, account.token);
  }

  /** Before anything slow: whoever closes the window right after signing out has left nothing to get in with. */
  private async forgetLogin(userId: Id) {
    forgetStoredLogin(userId);
    await AccountStorage.deleteAccount(userId).catch((error) => log.warn("Failed to delete account", error));
  }

  private async forget(userId: Id, token: string) {
    if (await this.hasNewerLogin(userId, token)) return;
    await this.forgetLogin(userId);
    runInAction(() => this.byId.delete(userId));
    forgetEntries(userId);
    await this.eraseAccountData(userId);
    this.broadcast({ userId, change: "removed" });
  }

  /** Drafts, unsent messages, secrets and shown notifications. */
  private eraseAccountData(userId: Id) {
    return this.erase((hooks) => hooks.forgetAccount?.(userId));
  }

  private async erase(forget: (hooks: SessionHooks) => Promise<void> | undefined) {
    try {
      await forget(await loadSessionHooks());
    } catch (error) {
      log.error("Failed to erase what the device keeps", error);
    }
  }

  /** Most of the device's settings belong to all of its accounts, and go with the last one. */
  private async clearDeviceIfUnused() {
    await this.loadStoredAccounts();
    if (this.byId.size > 0 || this.token || readStoredSession() || (await isAccountInUse())) return;
    forgetPeople();
    await this.erase((hooks) => hooks.forgetFiles?.());
  }

  @action private setState(state: typeof this.state) {
    this.state = state;
  }

  @action private adopt(token: string, userId: Id | null) {
    const isNew = !userId || userId !== this.userId;
    this.token = token;
    this.userId = userId;
    this.state = "authenticated";
    if (isNew) {
      // Binds the account to the present instance.
      this.instance = RuntimeConfigStore.getSnapshot();
      HttpClient.startSession();
    }
    this.storeSession();
  }

  @action private signOut() {
    const { token, userId } = this;
    if (token) forgetSession({ token, userId });
    this.endSession();
    // The pages for signing in are the home instance's, and so are the links that lead to them.
    if (RuntimeConfigStore.home) RuntimeConfigStore.applySnapshot(RuntimeConfigStore.home);
    this.state = "idle";
  }

  /** Nothing of the account that leaves may reach the next one: no request, no event, no data. */
  @action private endSession() {
    this.token = null;
    this.userId = null;
    this.instance = null;
    HttpClient.startSession();
    this.endConnection();
  }

  /** Sessions also begin anew behind the user's back, which must not decide whose the next window is. */
  private isUsedLast() {
    const last = readStoredSession();
    return !last || last.userId === this.userId || last.token === this.token;
  }

  private storeSession({ isForNewWindows = true, isNewLogin = true } = {}) {
    const { token, userId, instance } = this;
    if (!token || this.isLoggingOut) return;
    const latest = writeWindowSession({ token, userId, instance }, isNewLogin);
    if (isForNewWindows) writeStoredSession(latest);
  }
})();

/** Goes to `path` on a fresh page: nothing that is still in memory may reach the next person. */
export function restartSignedOut(path: string) {
  replaceWith(path);
  markWindowSignedOut();
  // No form of the account that has gone may hold this up with a question.
  getPage()?.addEventListener("beforeunload", (event) => event.stopImmediatePropagation(), true);
  getPage()?.location.reload();
}
