import { action, observable } from "mobx";

/** Identifies this client's login among those of the account. */
export const AuthSessionStore = new (class AuthSessionStore {
  @observable accessor authSessionIdHash: string | null = null;

  @action setHash(hash: string | undefined): void {
    if (hash) this.authSessionIdHash = hash;
  }

  @action reset(): void {
    this.authSessionIdHash = null;
  }
})();
