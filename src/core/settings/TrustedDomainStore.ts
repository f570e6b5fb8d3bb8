import { action, observableRef } from "mobx";
import { persistStore } from "../storage/persistStore";

/** The hosts that the user trusts: links to them open without a warning. */
export const TrustedDomainStore = new (class TrustedDomainStore {
  @observableRef accessor domains: readonly string[] = [];

  constructor() {
    persistStore(this, "TrustedDomainStore", ["domains"]);
  }

  isTrustedDomain(hostname: string): boolean {
    return this.domains.includes(hostname);
  }

  @action addTrustedDomain(hostname: string): void {
    // The host of a `tel:` address is empty. Trusting it would trust every address without a host.
    if (hostname && !this.isTrustedDomain(hostname)) this.domains = [...this.domains, hostname];
  }

  @action removeTrustedDomain(hostname: string): void {
    this.domains = this.domains.filter((domain) => domain !== hostname);
  }
})();
