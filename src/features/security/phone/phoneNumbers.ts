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

/** Formats what was typed, and keeps the caret behind the same digit wherever the separators move. */
export function formatPhoneInput(input: HTMLInputElement, country: Country): string {
  const digitsBefore = digitsOf(input.value.slice(0, input.selectionStart ?? undefined)).length;
  input.value = formatPhoneNumber(input.value, country);
  const caret = new RegExp(`^(?:\\D*\\d){${digitsBefore}}`).exec(input.value)?.[0].length ?? input.value.length;
  input.setSelectionRange(caret, caret);
  return input.value;
}

export const getFullPhoneNumber = (text: string, { dialCode }: Country): string => dialCode + digitsOf(text);
