/** A text that begins with one of these is a link, even without brackets around it. */
export const LINK_SCHEMES = ["https://", "http://", "nembra://", "sorvik://"] as const;

/** URLs that don't lead to a web page. They aren't normalized. */
const CONTACT_OR_APP_SCHEME = /^(?:mailto|tel|sms|nembra|sorvik):/i;
const WEB_PROTOCOLS = ["https:", "http:"];

/** Returns null unless the scheme is http or https: other links from strangers could run code or start programs. */
function parseWebUrl(text: string): URL | null {
  const url = text.includes("://") ? URL.parse(text) : null;
  return url && WEB_PROTOCOLS.includes(url.protocol) ? url : null;
}

function trimSlashes(text: string): string {
  let end = text.length;
  while (text[end - 1] === "/") end--;
  return text.slice(0, end);
}

/** Chinese, Japanese and Korean letters. They stay readable, as they may be words that follow a URL without a space. */
const ENCODED_LETTERS = /(?:%(?:E3%8[123]|E[4-9A-C]%[89AB][\dA-F]|ED%[89][\dA-F])%[89AB][\dA-F])+/gi;

/** Returns the normalized URL for a link, without user name and password, or null if links may not open it. */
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
  return url.href.includes("%") ? url.href.replace(ENCODED_LETTERS, decodeURIComponent) : url.href;
}

const PHONE_NUMBER = /^\+[1-9][\d\s()-]+$/;
const SEPARATORS = /[\s()-]/g;

export const isPhoneNumber = (text: string): boolean =>
  PHONE_NUMBER.test(text) && text.replace(SEPARATORS, "").length >= 7;

/** "tel:" and "sms:" addresses take digits only. */
export const withoutPhoneSeparators = (number: string): string => number.replace(SEPARATORS, "");
