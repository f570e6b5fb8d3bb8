import { renderToString } from "katex";

// Macros can multiply a short source, and one command can ask for any size. These limits are far above real formulas.
const MAX_EXPANSIONS = 1000;
const MAX_MARKUP_PER_CHARACTER = 500;
const MAX_MARKUP = 200_000;
const MAX_DEPTH = 150;
const MAX_HEIGHT_EM = 80;
const MAX_LENGTH_EM = 200;
const LINE_HEIGHT_EM = 1.2;

/** Returns TeX as markup, or null above the limits. Other users write it, so it may neither load nor link anything. */
export function renderMath(source: string): string | null {
  let markup: string;
  try {
    markup = renderToString(source, {
      displayMode: true,
      throwOnError: false,
      errorColor: "var(--accent-danger)",
      trust: false,
      strict: false,
      output: "html",
      maxExpand: MAX_EXPANSIONS,
    });
  } catch (error) {
    if (error instanceof RangeError) return null; // out of stack or string length
    throw error;
  }
  const isWithinLimits =
    markup.length <= Math.min(MAX_MARKUP, (source.length + 10) * MAX_MARKUP_PER_CHARACTER) &&
    !/^<span class="katex-error" title="[^"]*Too many expansions/.test(markup) &&
    largest(markup, /:-?([\d.e+]+|Infinity)em/g) <= MAX_LENGTH_EM &&
    heightOf(markup) <= MAX_HEIGHT_EM &&
    depthOf(markup) <= MAX_DEPTH;
  return isWithinLimits ? markup : null;
}

const largest = (markup: string, pattern: RegExp): number =>
  [...markup.matchAll(pattern)].reduce((most, [, value]) => Math.max(most, Number(value) || 0), 0);

/** Each line is as high as its highest strut, plus the gap above it. */
function heightOf(markup: string): number {
  const heights = markup
    .split("katex-newline")
    .map(
      (line) =>
        Math.max(LINE_HEIGHT_EM, largest(line, /katex-strut" style="height:([\d.]+)em/g)) +
        largest(line, /margin-top:([\d.]+)em/g),
    );
  return heights.reduce((sum, height) => sum + height);
}

function depthOf(markup: string): number {
  let [depth, deepest] = [0, 0];
  for (const [tag] of markup.matchAll(/<\/?span/g)) {
    depth += tag === "<span" ? 1 : -1;
    deepest = Math.max(deepest, depth);
  }
  return deepest;
}
