/** Parses a URL; null if it is invalid. */
export function parseUrl(text: string | null | undefined, base?: string): URL | null {
  try {
    return text ? new URL(text, base) : null;
  } catch {
    return null;
  }
}

/** Whether the address is http or https. Content from other users may link to, embed or open only those. */
export const isWebUrl = (text: string | null | undefined): boolean => /^https?:$/.test(parseUrl(text)?.protocol ?? "");
