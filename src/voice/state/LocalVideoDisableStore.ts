import { action, observable } from "mobx";

/** The participants whose video the user has switched off for themselves, in this call only. */
export const LocalVideoDisableStore = new (class LocalVideoDisableStore {
  private readonly identities = observable.map<string, boolean>([], { deep: false });

  isVideoDisabled(identity: string): boolean {
    return this.identities.get(identity) ?? false;
  }

  @action setVideoDisabled(identity: string, isDisabled: boolean): void {
    this.identities.set(identity, isDisabled);
  }

  @action reset(): void {
    this.identities.clear();
  }
})();
