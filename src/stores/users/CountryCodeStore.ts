import { action, observable } from "mobx";

/** The country that the server sees the user in. */
export const CountryCodeStore = new (class CountryCodeStore {
  @observable accessor countryCode = "US";

  @action setCountryCode(code: string): void {
    if (code) this.countryCode = code;
  }

  @action reset(): void {
    this.countryCode = "US";
  }
})();
