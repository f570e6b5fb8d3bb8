/** The variables that a custom theme can change. */
export const THEME_FONT_VARIABLES = ["--font-sans", "--font-mono"] as const;

const group = (prefix: string, names: string) => names.split(" ").map((name) => `--${prefix}-${name}`);

export const THEME_COLOR_VARIABLES: readonly string[] = [
  ...group(
    "background",
    "primary secondary secondary-alt tertiary textarea header-primary header-primary-hover header-secondary modifier-hover",
  ),
  "--guild-list-foreground",
  ...group("background", "modifier-selected modifier-accent modifier-accent-focus"),
  ...group("brand", "primary secondary primary-light primary-fill"),
  ...group("status", "online idle dnd offline danger"),
  ...group(
    "text",
    "primary secondary tertiary primary-muted chat chat-muted link on-brand-primary tertiary-muted tertiary-secondary",
  ),
  ...group("border", "color color-hover color-focus"),
  ...group("accent", "primary success warning danger info purple"),
  ...group("alert", "note-color tip-color important-color warning-color caution-color"),
  ...group("markup", "mention-text mention-fill interactive-hover-text interactive-hover-fill"),
  ...group("button-primary", "fill active-fill text"),
  ...group("button-secondary", "fill active-fill text active-text"),
  ...group("button-danger", "fill active-fill text"),
  ...group("button-danger-outline", "border text active-fill active-border"),
  "--button-ghost-text",
  ...group("button-inverted", "fill text"),
  ...group("button-outline", "border text active-fill active-border"),
  ...group("bg", "primary secondary tertiary hover active code code-block blockquote"),
  ...group("bg-table", "header row-odd row-even"),
];

const DECLARATION = /(--[\w-]+)\s*:\s*([^;{}]*);?/g;

/** Returns the value of each variable in the style sheet. The last declaration counts, as in the browser. */
export const readCustomTheme = (css: string): ReadonlyMap<string, string> =>
  new Map(Array.from(css.matchAll(DECLARATION), ([, name = "", value = ""]) => [name, value.trim()]));

/** Returns the style sheet with another value for the variable, or without the variable. The rest stays unchanged. */
export function setCustomThemeVariable(css: string, name: string, value: string | null): string {
  const found = [...css.matchAll(DECLARATION)].findLast((match) => match[1] === name);
  const declaration = value === null ? "" : `${name}: ${value};`;
  if (found) {
    const before = css.slice(0, found.index);
    // An imported theme may hide a `url(` by splitting it with a declaration: "ur--text-link:x;l(". If the declaration
    // is removed, a space keeps the halves apart.
    const gap = /\S/.test(before.slice(-1)) ? " " : "";
    return before + (declaration || gap) + css.slice(found.index + found[0].length);
  }
  if (!declaration) return css;
  return `${css.trim()}\n:root { ${declaration} }\n`.trimStart();
}

/**
 * Returns what the page shows for each variable: the names of fonts, and colours as hex values. Colours are painted to
 * read them, because CSS has many notations.
 */
export function measureTheme(): ReadonlyMap<string, string> {
  const style = getComputedStyle(document.documentElement);

  const read = (name: string) => style.getPropertyValue(name).trim();

  // One pixel for each colour, read back at once.
  const count = THEME_COLOR_VARIABLES.length;
  const context = new OffscreenCanvas(count, 1).getContext("2d", { willReadFrequently: true });
  for (const [index, name] of THEME_COLOR_VARIABLES.entries()) {
    if (!context) break;
    // The background first, as it shows through transparent colours. An invalid colour leaves `fillStyle` as it was.
    context.fillStyle = read("--background-primary");
    context.fillRect(index, 0, 1, 1);
    context.fillStyle = read(name);
    context.fillRect(index, 0, 1, 1);
  }
  const pixels = context?.getImageData(0, 0, count, 1).data ?? new Uint8ClampedArray(count * 4);
  const toHexColor = (index: number) =>
    `#${Array.from(pixels.subarray(index * 4, index * 4 + 3), (channel) => channel.toString(16).padStart(2, "0")).join("")}`;
  return new Map([
    ...THEME_FONT_VARIABLES.map((name) => [name, read(name)] as const),
    ...THEME_COLOR_VARIABLES.map((name, index) => [name, toHexColor(index)] as const),
  ]);
}
