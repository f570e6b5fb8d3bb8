/** The address a text stands for, or null where it is none. */
export function parseUrl(text: string | null | undefined, base?: string): URL | null {
  try {
    return text ? new URL(text, base) : null;
  } catch {
    return null;
  }
}
