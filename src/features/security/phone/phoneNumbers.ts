import { CountryCodeStore } from "@/stores/users/CountryCodeStore";
import { type Country, countryDialCodes } from "./countryDialCodes";

/** Falls back to the first row, the United States. */
export const getCountry = (code: string): Country =>
  countryDialCodes.find((country) => country.code === code) ?? countryDialCodes[0]!;

export const getCurrentCountry = (): Country => getCountry(CountryCodeStore.countryCode);

const digitsOf = (text: string) => text.replace(/\D/g, "");

/** Digits beyond the mask follow it: some real numbers are longer, and none may be sent unseen. */
export function formatPhoneNumber(text: string, { format = "" }: Country): string {
  const digits = [...digitsOf(text)];
  let shown = "";
  for (const char of format) {
    if (digits.length === 0) break;
    shown += char === "#" ? digits.shift() : char;
  }
  return shown + digits.join("");
}

export const getFullPhoneNumber = (text: string, { dialCode }: Country): string => dialCode + digitsOf(text);
