import { action, observable } from "mobx";

/** The user's country, as the server has detected it. */
export const CountryCodeStore = new (class CountryCodeStore {
  @observable accessor countryCode = "US";

  @action setCountryCode(code: string): void {
    if (code) this.countryCode = code;
  }

  @action reset(): void {
    this.countryCode = "US";
  }
})();
