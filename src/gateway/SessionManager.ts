import { action, computed, observable, runInAction } from "mobx";
import { HTTPResponseError } from "@/core/http/HTTPResponseError";
import { HttpClient, type HttpRequestConfig } from "@/core/http/HttpClient";
import { PublicEnv } from "@/core/instance/PublicEnv";
import { type RuntimeConfigSnapshot, RuntimeConfigStore } from "@/core/instance/RuntimeConfigStore";
import { AccountStorage, type StoredAccount } from "@/core/storage/AccountStorage";
import { AppStorage } from "@/core/storage/AppStorage";
import { Logger } from "@/core/util/Logger";
import type { Id } from "@/core/wire/common";
import type { PrivateUser } from "@/core/wire/users";
import { SessionExpiredError } from "./SessionExpiredError";

/** An account that is signed in on this device. */
export type SessionAccount = Omit<StoredAccount, "managedStorageData" | "isValid"> & { isValid: boolean };

const log = new Logger("SessionManager");

const readKey = (key: string) => {
  const value = AppStorage.getItem(key);
  return value && value !== "undefined" && value !== "null" ? value : null;
};

const writeKey = (key: string, value: string | null) =>
  value ? AppStorage.setItem(key, value) : AppStorage.removeItem(key);

/** Asks in the name of an account that isn't the one in use, at its own instance. */
function requestAs({ token, instance }: SessionAccount, path: string): HttpRequestConfig {
  const endpoint = instance?.apiEndpoint.replace(/\/+$/, "");
  return {
    url: endpoint ? `${endpoint}/v${PublicEnv.PUBLIC_API_VERSION}${path}` : path,
    skipAuth: true,
    headers: { Authorization: token },
  };
}

/** The one owner of who is signed in, and of the accounts this device remembers. */
export const SessionManager = new (class SessionManager {
  @observable accessor state: "idle" | "authenticated" | "switching" | "logging_out" = "idle";
  @observable accessor token: string | null = null;
  @observable accessor userId: Id | null = null;
  @observable accessor isInitialized = false;

  private readonly byId = observable.map<Id, SessionAccount>([], { deep: false });
  /** Signing in, switching and signing out follow one another, whatever became of the one before. */
  private tail: Promise<unknown> = Promise.resolve();
  private endConnection = () => {};

  constructor() {
    HttpClient.setAuthTokenProvider(() => this.token);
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

  @computed get canSwitchAccount() {
    return this.state === "idle" || this.state === "authenticated";
  }

  /** The one used last comes first. */
  @computed get accounts(): SessionAccount[] {
    return [...this.byId.values()].sort((a, b) => b.lastActive - a.lastActive);
  }

  @computed get currentAccount(): SessionAccount | null {
    return (this.userId && this.byId.get(this.userId)) || null;
  }

  /** Called when the account leaves: it takes the connection and all that it brought along. */
  onSessionEnd(endConnection: () => void) {
    this.endConnection = endConnection;
  }

  /** Who is signed in is known at once; the other accounts of this device follow. */
  @action initialize() {
    if (this.isInitialized) return;
    this.isInitialized = true;
    this.token = readKey("token");
    this.userId = this.token && readKey("userId");
    if (this.token) {
      this.state = "authenticated";
      HttpClient.startSession();
    }
    this.tail = this.loadStoredAccounts();
  }

  /**
   * Signs an account in, beside those that this device remembers. Without its id, the gateway will tell it; without its
   * instance, it lives on the one in force.
   */
  login(token: string, userId: Id | null = null, instance?: RuntimeConfigSnapshot) {
    return this.runExclusive(async () => {
      if (!userId || userId !== this.userId) {
        await this.stashCurrentAccount();
        this.endSession();
        if (instance) RuntimeConfigStore.applySnapshot(instance);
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
      try {
        await this.assertValid(account);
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
      await AccountStorage.restoreAccountData(userId).catch((error) =>
        log.warn("What the account kept on this device is lost", error),
      );
      if (account.instance) RuntimeConfigStore.applySnapshot(account.instance);
      this.adopt(account.token, userId);
      await this.stashCurrentAccount();
    });
  }

  /** With `everyone`, the other accounts of this device are signed out as well. */
  logout(everyone = false) {
    return this.runExclusive(async () => {
      const { userId } = this;
      if (!this.token) return;
      this.setState("logging_out");
      const others = everyone ? this.accounts.filter((account) => account.userId !== userId) : [];
      await Promise.all(others.map((account) => this.revoke(account)));
      await HttpClient.post({ url: "/auth/logout", timeout: 5000, failImmediatelyWhenRateLimited: true }).catch(
        (error) => log.warn("Logout request failed", error),
      );
      if (userId) await this.forget(userId);
      this.signOut();
    });
  }

  /** Signs any account of this device out. */
  removeAccount(userId: Id) {
    if (userId === this.userId) return this.logout();
    return this.runExclusive(async () => {
      const account = this.byId.get(userId);
      if (account) await this.revoke(account);
    });
  }

  /** The platform no longer knows this token: its account has to sign in again, the others stay as they are. */
  invalidate(token: string) {
    return this.runExclusive(async () => {
      if (token !== this.token) return;
      if (this.userId) this.markAccountInvalid(this.userId);
      this.signOut();
    });
  }

  /** Only the account's own server can say that its token is worthless; a network that fails says nothing. */
  async assertValid(account: SessionAccount) {
    try {
      await HttpClient.get(requestAs(account, "/users/@me"));
    } catch (error) {
      if (!(error instanceof HTTPResponseError) || error.status !== 401) throw error;
      this.markAccountInvalid(account.userId);
      throw new SessionExpiredError();
    }
  }

  @action markAccountInvalid(userId: Id) {
    const account = this.byId.get(userId);
    if (!account) return;
    this.byId.set(userId, { ...account, isValid: false });
    void AccountStorage.updateAccountValidity(userId, false);
  }

  /** The platform has told whom the token belongs to. */
  @action handleReady({ id, username, discriminator, email, avatar }: PrivateUser) {
    this.userId = id;
    this.writeKeys();
    this.remember(id, {
      token: this.token!,
      userData: { username, discriminator, email: email ?? undefined, avatar: avatar ?? undefined },
    });
    void this.stashCurrentAccount();
  }

  /** The platform has renewed the token of the session that goes on. */
  @action handleTokenChange(token: string) {
    this.token = token;
    this.writeKeys();
    void this.stashCurrentAccount();
  }

  /** Keeps the account on this device. Where the device refuses, it stays signed in for as long as the page lives. */
  async stashCurrentAccount() {
    const { token, userId } = this;
    if (!token || !userId) return;
    const { instance: known, userData } = this.byId.get(userId) ?? {};
    const present = RuntimeConfigStore.getSnapshot();
    // The form for a further account may have moved to another instance meanwhile.
    const instance = known && known.apiEndpoint !== present.apiEndpoint ? known : present;
    this.remember(userId, { token, instance });
    await AccountStorage.stashAccountData(userId, token, userData, instance).catch((error) =>
      log.warn("The account can't be kept on this device", error),
    );
  }

  private async loadStoredAccounts() {
    const stored = await AccountStorage.getAllAccounts();
    runInAction(() => {
      for (const { userId, token, userData, lastActive, instance, isValid = true } of stored) {
        if (this.byId.has(userId)) continue;
        if (token) this.byId.set(userId, { userId, token, userData, lastActive, instance, isValid });
        else log.warn(`Skipping stored account for ${userId} because token is missing`);
      }
    });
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
    if (account.isValid) {
      await HttpClient.post({ ...requestAs(account, "/auth/logout"), timeout: 5000 }).catch((error) =>
        log.warn("Logout request failed", error),
      );
    }
    await this.forget(account.userId);
  }

  private async forget(userId: Id) {
    await AccountStorage.deleteAccount(userId).catch((error) => log.warn("Failed to delete account", error));
    runInAction(() => this.byId.delete(userId));
  }

  @action private setState(state: typeof this.state) {
    this.state = state;
  }

  @action private adopt(token: string | null, userId: Id | null) {
    const isNew = !userId || userId !== this.userId;
    this.token = token;
    this.userId = userId;
    this.state = token ? "authenticated" : "idle";
    this.writeKeys();
    // From here on its requests go to the instance that is in force now, wherever the next form leads.
    if (isNew) HttpClient.startSession();
  }

  @action private signOut() {
    this.endSession();
    // What else the device keeps, such as its look, belongs to all of its accounts: it goes with the last one.
    if (this.byId.size === 0) AppStorage.clear();
    this.adopt(null, null);
  }

  /** Nothing of the account that leaves may reach the next one: no request, no event, no data. */
  @action private endSession() {
    this.token = null;
    this.userId = null;
    HttpClient.startSession();
    this.endConnection();
  }

  private writeKeys() {
    writeKey("token", this.token);
    writeKey("userId", this.userId);
  }
})();
