/** Parses a URL; null if it is invalid. */
export function parseUrl(text: string | null | undefined, base?: string): URL | null {
  try {
    return text ? new URL(text, base) : null;
  } catch {
    return null;
  }
}

/** Only http and https: what strangers' content may link to, frame or open. */
export const isWebUrl = (text: string | null | undefined): boolean => /^https?:$/.test(parseUrl(text)?.protocol ?? "");
