import { RuntimeConfigStore } from "@/core/instance/RuntimeConfigStore";

const ESCAPE = /\\(?:([\da-f]{1,6})[ \t\n]?|(.))/gis;
const IMPORT = /@import(?:"[^"\n]*"|'[^'\n]*'|\([^()]*\)|[^;])*;?/gi;
/** CSS functions that take an address as a plain string, which may come from a variable. */
const STRING_LOADERS = /(?:image-set|image|src)\(/gi;
/**
 * Finds `[value^="a"]` and `attr(value)`. With these, a theme could tell its author what the user types even without
 * foreign addresses: it could show or hide a lazily loaded picture that the author has posted.
 */
const FIELD_VALUE = /([[|(/][ \t\n]*)value(?![\w-])/gi;

/** The allowed `data:` types. Others may refer to further files, which Firefox loads in "filter", "mask" or "fill". */
const DATA = String.raw`data:(?:image/(?:png|jpe?g|gif|webp|avif)|font/[\w-]+|application/(?:x-)?font[\w-]*)[;,]`;

/** Empty unless the home instance is in use: a theme's requests could tell another which accounts the page shows. */
const getMediaEndpoint = () => (RuntimeConfigStore.isHome() ? RuntimeConfigStore.mediaEndpoint : "");

/** Decodes escaped letters, so that `\75rl(` is found as `url(`. Other escapes stay, each ended by a space. */
function unescapeLetters(css: string): string {
  return css.replace(/\r\n?|\f/g, "\n").replace(ESCAPE, (whole, hex?: string, char?: string) => {
    const meant = char ?? String.fromCharCode(Math.min(Number.parseInt(hex!, 16), 0xffff));
    if (/[a-z-]/i.test(meant)) return meant;
    return hex ? `\\${hex} ` : whole;
  });
}

/**
 * Removes from a style sheet everything that loads a foreign address: with attribute selectors, such requests could
 * reveal the page's content. Embedded pictures and fonts, fragments and the files stored at `mediaEndpoint` stay.
 * Strings and comments are treated like the rest, so nothing depends on recognising them exactly as browsers do.
 */
export function sanitizeThemeCss(text: string, mediaEndpoint = getMediaEndpoint()) {
  const media = mediaEndpoint.replace(/\/$/, "").replace(/[^\w]/g, "\\$&");
  // The media host forwards requests below "external" to other hosts.
  const storedFile = String.raw`${media}/(?!external)(?:[\w-]+/)*[\w-][\w.-]*(?:\?[\w=&]*)?`;
  // Within quotes an address goes on past a ")", so it must end with the quote that began it.
  const ownFile = media ? String.raw`|(["']?)${storedFile}\1[ \t\n]*\)` : "";
  const allowed = `["']?(?:${DATA}|#)${ownFile}`;
  const foreignUrl = new RegExp(String.raw`url\((?![ \t\n]*(?:${allowed}))[^)]*\)?`, "gi");
  const plain = unescapeLetters(text);
  const css = plain.replace(IMPORT, " ").replace(STRING_LOADERS, "none(").replace(foreignUrl, "none");
  return { css: css.replace(FIELD_VALUE, "$1none"), hasForeignFiles: css !== plain };
}
