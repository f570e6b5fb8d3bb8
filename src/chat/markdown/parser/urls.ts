/** What begins a link that is typed without brackets of its own. */
export const LINK_SCHEMES = ["https://", "http://", "nembra://", "sorvik://"] as const;

/** Addresses that are no web pages; they are taken as written. */
const CONTACT_OR_APP_SCHEME = /^(?:mailto|tel|sms|nembra|sorvik):/i;
const WEB_PROTOCOLS = ["https:", "http:"];

/** Link targets come from strangers: anything but these schemes could run code or start programs. */
function parseWebUrl(text: string): URL | null {
  const url = text.includes("://") ? URL.parse(text) : null;
  return url && WEB_PROTOCOLS.includes(url.protocol) ? url : null;
}

/** App addresses are taken as written, without slashes at the end. */
function trimSlashes(text: string): string {
  let end = text.length;
  while (text[end - 1] === "/") end--;
  return text.slice(0, end);
}

/** The address a link may lead to, in its standard spelling, without name and password; null where it may not be one. */
export function toLinkUrl(text: string): string | null {
  if (CONTACT_OR_APP_SCHEME.test(text)) {
    const address = trimSlashes(text);
    return address.endsWith(":") ? null : address;
  }
  const url = parseWebUrl(text);
  if (!url) return null;
  if (text.includes("@") && (url.username || url.password)) {
    url.username = "";
    url.password = "";
  }
  return url.href;
}

const PHONE_NUMBER = /^\+[1-9][\d\s()-]+$/;
const SEPARATORS = /[\s()-]/g;

export const isPhoneNumber = (text: string): boolean =>
  PHONE_NUMBER.test(text) && text.replace(SEPARATORS, "").length >= 7;

/** "tel:" and "sms:" addresses take digits only. */
export const withoutPhoneSeparators = (number: string): string => number.replace(SEPARATORS, "");
