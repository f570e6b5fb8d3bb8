import type { SharedTheme } from "./ThemeStore";

const ESCAPE = /\\(?:([\da-f]{1,6})[ \t\n]?|(.))/gis;
const IMPORT = /@import(?:"[^"\n]*"|'[^'\n]*'|\([^()]*\)|[^;])*;?/gi;
/** They take an address as a plain string, which may come from a variable. */
const STRING_LOADERS = /(?:image-set|image|src)\(/gi;

/** Spells out escaped letters, so that `\75rl(` can't hide. Other escapes stay, closed so that they can't grow. */
function unescapeLetters(css: string): string {
  return css.replace(/\r\n?|\f/g, "\n").replace(ESCAPE, (whole, hex?: string, char?: string) => {
    const meant = char ?? String.fromCharCode(Math.min(Number.parseInt(hex!, 16), 0xffff));
    if (/[a-z-]/i.test(meant)) return meant;
    return hex ? `\\${hex} ` : whole;
  });
}

/**
 * Takes out of a stranger's style sheet whatever would load from a foreign address: with attribute selectors, such
 * requests can spell out what is typed. Only `data:`, fragments and the instance's own stored files stay. Strings and
 * comments are treated like the rest, so nothing depends on reading them as the browser does.
 */
export function sanitizeThemeCss(text: string, mediaEndpoint: string): SharedTheme {
  const media = mediaEndpoint.replace(/\/$/, "").replace(/[^\w]/g, "\\$&");
  // Below "external" the media host passes requests on.
  const storedFile = String.raw`${media}/(?!external)(?:[\w-]+/)*[\w-][\w.-]*(?:\?[\w=&]*)?["']?[ \t\n]*\)`;
  const foreignUrl = new RegExp(String.raw`url\((?![ \t\n]*["']?(?:data:|#|${storedFile}))[^)]*\)?`, "gi");
  const plain = unescapeLetters(text);
  const css = plain.replace(IMPORT, " ").replace(STRING_LOADERS, "none(").replace(foreignUrl, "none");
  return { css, wasSanitized: css !== plain };
}
