import { RuntimeConfigStore } from "@/core/instance/RuntimeConfigStore";

const ESCAPE = /\\(?:([\da-f]{1,6})[ \t\n]?|(.))/gis;
const IMPORT = /@import(?:"[^"\n]*"|'[^'\n]*'|\([^()]*\)|[^;])*;?/gi;
/** They take an address as a plain string, which may come from a variable. */
const STRING_LOADERS = /(?:image-set|image|src)\(/gi;
/**
 * `[value^="a"]` and `attr(value)`. A rule that knows what is typed needs no address of its own to tell: it can show or
 * hide a lazily loaded picture that its author has posted.
 */
const FIELD_VALUE = /([[|(/][ \t\n]*)value(?![\w-])/gi;

/** Firefox takes anything else for a document of its own in "filter", "mask" or "fill", and loads what that names. */
const DATA = String.raw`data:(?:image/(?:png|jpe?g|gif|webp|avif)|font/[\w-]+|application/(?:x-)?font[\w-]*)[;,]`;

/** Another instance's media host would learn of the accounts that the page shows beside its own. */
const getMediaEndpoint = () => (RuntimeConfigStore.isHome() ? RuntimeConfigStore.mediaEndpoint : "");

/** Spells out escaped letters, so that `\75rl(` can't hide. Other escapes stay, closed so that they can't grow. */
function unescapeLetters(css: string): string {
  return css.replace(/\r\n?|\f/g, "\n").replace(ESCAPE, (whole, hex?: string, char?: string) => {
    const meant = char ?? String.fromCharCode(Math.min(Number.parseInt(hex!, 16), 0xffff));
    if (/[a-z-]/i.test(meant)) return meant;
    return hex ? `\\${hex} ` : whole;
  });
}

/**
 * Takes out of a style sheet whatever would load from a foreign address: with attribute selectors, such requests can
 * spell out what the page says. Only pictures and fonts within it, fragments and the files stored at `mediaEndpoint`
 * stay. Strings and comments are treated like the rest, so nothing depends on reading them as the browser does.
 */
export function sanitizeThemeCss(text: string, mediaEndpoint = getMediaEndpoint()) {
  const media = mediaEndpoint.replace(/\/$/, "").replace(/[^\w]/g, "\\$&");
  // Below "external" the media host passes requests on.
  const storedFile = String.raw`${media}/(?!external)(?:[\w-]+/)*[\w-][\w.-]*(?:\?[\w=&]*)?`;
  // Within quotes an address goes on past a ")", so it must end with the quote that began it.
  const ownFile = media ? String.raw`|(["']?)${storedFile}\1[ \t\n]*\)` : "";
  const allowed = `["']?(?:${DATA}|#)${ownFile}`;
  const foreignUrl = new RegExp(String.raw`url\((?![ \t\n]*(?:${allowed}))[^)]*\)?`, "gi");
  const plain = unescapeLetters(text);
  const css = plain.replace(IMPORT, " ").replace(STRING_LOADERS, "none(").replace(foreignUrl, "none");
  return { css: css.replace(FIELD_VALUE, "$1none"), hasForeignFiles: css !== plain };
}
