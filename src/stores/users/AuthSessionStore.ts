import { action, observable } from "mobx";

/** Which of the account's logins this client runs under. */
export const AuthSessionStore = new (class AuthSessionStore {
  @observable accessor authSessionIdHash: string | null = null;

  @action setHash(hash: string | undefined): void {
    if (hash) this.authSessionIdHash = hash;
  }

  @action reset(): void {
    this.authSessionIdHash = null;
  }
})();
