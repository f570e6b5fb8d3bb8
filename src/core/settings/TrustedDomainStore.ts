import { action, observableRef } from "mobx";
import { persistStore } from "../storage/persistStore";

/** The hosts to which links lead without a warning, because the user said so. */
export const TrustedDomainStore = new (class TrustedDomainStore {
  @observableRef accessor domains: readonly string[] = [];

  constructor() {
    persistStore(this, "TrustedDomainStore", ["domains"]);
  }

  isTrustedDomain(hostname: string): boolean {
    return this.domains.includes(hostname);
  }

  @action addTrustedDomain(hostname: string): void {
    // An address without a host, such as a phone number, would make all of its kind trusted.
    if (hostname && !this.isTrustedDomain(hostname)) this.domains = [...this.domains, hostname];
  }

  @action removeTrustedDomain(hostname: string): void {
    this.domains = this.domains.filter((domain) => domain !== hostname);
  }
})();
