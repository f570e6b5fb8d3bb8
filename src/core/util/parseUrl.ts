/** Parses a URL; null if it is invalid. */
export function parseUrl(text: string | null | undefined, base?: string): URL | null {
  try {
    return text ? new URL(text, base) : null;
  } catch {
    return null;
  }
}
