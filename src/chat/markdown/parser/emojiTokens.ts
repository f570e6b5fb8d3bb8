import { SKIN_TONE_MODIFIERS } from "@/core/api/constants";
import { codePointKey } from "@/stores/expressions/emojiSequences";
import { getEmojiByName, getEmojiNameBySurrogates, getSkinToneVariant } from "@/stores/expressions/unicodeEmoji";
import type { EmojiNode, TextNode } from "./MarkdownNode";
import type { Token } from "./Token";

const ZERO_WIDTH_JOINER = 0x200d;
const EMOJI_SELECTOR = 0xfe0f;
const TEXT_SELECTOR = 0xfe0e;
const KEYCAP = 0x20e3;

/** Signs that stay text, even if a keyboard adds an emoji selector. */
const SIGN = /^[™©®]/;

/** Arrows and technical symbols that are text: neither emoji by default, nor followed by an emoji selector. */
const TEXT_SYMBOL = /^(?!\p{Emoji_Presentation}|.\ufe0f)[\u2190-\u21ff\u2300-\u23ff\u2900-\u297f]/u;

/** The first code units of all emoji except keycaps, for use inside a character class. */
export const EMOJI_STARTS = "\u203c-\u2121\u2123-\u2b55\u3030\u303d\u3297\u3299\ud83c-\ud83e";

const isTone = (code: number) => code >= 0x1f3fb && code <= 0x1f3ff;
const isRegionalIndicator = (code: number) => code >= 0x1f1e6 && code <= 0x1f1ff;
const isTag = (code: number) => code >= 0xe0020 && code <= 0xe007f;
const widthOf = (code: number) => (code > 0xffff ? 2 : 1);

/** The maximum length of an emoji after its first character, in code units. All known emoji are shorter. */
const MAX_LENGTH = 24;

/** Returns where an emoji can end if its first character ends at `start`, the nearest position first. */
function findEnds(text: string, first: number, start: number): number[] {
  const ends: number[] = [];
  let position = start;
  const accept = (width: number) => {
    position += width;
    ends.push(position);
    return text.codePointAt(position) ?? 0;
  };
  let next = text.codePointAt(position) ?? 0;
  if (isRegionalIndicator(first) && isRegionalIndicator(next)) accept(2);
  while (position - start < MAX_LENGTH) {
    if (next === EMOJI_SELECTOR) next = accept(1);
    if (isTone(next)) next = accept(2);
    while (isTag(next)) next = accept(2);
    if (next !== ZERO_WIDTH_JOINER) break;
    next = accept(1 + widthOf(text.codePointAt(position + 1) ?? 0));
  }
  return ends;
}

/** The nodes of emoji that were parsed before. Nodes are never changed, so all texts can share them. */
const nodes = new Map<string, EmojiNode | null>();
const MAX_NODES = 5000;

function getEmojiNode(raw: string): EmojiNode | null {
  const known = nodes.get(raw);
  if (known !== undefined) return known;
  const name = TEXT_SYMBOL.test(raw) ? null : getEmojiNameBySurrogates(raw);
  const node = name ? toNode(raw, name) : null;
  if (nodes.size >= MAX_NODES) nodes.clear();
  nodes.set(raw, node);
  return node;
}

const toNode = (raw: string, name: string): EmojiNode => ({
  type: "Emoji",
  kind: { kind: "Standard", raw, codepoints: codePointKey(raw), name },
});

/** Reads the longest emoji character that begins at `start`. */
export function readUnicodeEmoji(text: string, start: number): Token | null {
  const first = text.codePointAt(start)!;
  const shortest = start + widthOf(first);
  const next = text.charCodeAt(shortest);
  if (next === TEXT_SELECTOR) return null;
  // Only joiners, selectors and characters beyond the basic plane can make an emoji longer.
  const ends = next === ZERO_WIDTH_JOINER || next >= 0xd83c ? findEnds(text, first, shortest) : [];
  for (let end = ends.pop() ?? shortest; ; end = ends.pop() ?? shortest) {
    const node = getEmojiNode(text.slice(start, end));
    if (node) return { node, end };
    if (end === shortest) return null;
  }
}

/** Reads a digit, "#" or "*" in a keycap. */
export function readKeycap(text: string, start: number): Token | null {
  const end = text.charCodeAt(start + 1) === EMOJI_SELECTOR ? start + 2 : start + 1;
  const node = text.charCodeAt(end) === KEYCAP ? getEmojiNode(text.slice(start, end + 1)) : null;
  return node && { node, end: end + 1 };
}

const CUSTOM_EMOJI = /<(a?):([\w-]+):(\d+)>/y;

export function readCustomEmoji(text: string, start: number): Token | null {
  CUSTOM_EMOJI.lastIndex = start;
  const [tag, animated, name, id] = CUSTOM_EMOJI.exec(text) ?? [];
  if (!tag || !name || !id) return null;
  return {
    node: { type: "Emoji", kind: { kind: "Custom", name, id, animated: animated === "a" } },
    end: start + tag.length,
  };
}

const TONE_SUFFIX = /::skin-tone-(\d):/y;
const shortcodes = new Map<string, EmojiNode | TextNode>();

/** Reads ":name:" or ":name::skin-tone-2:". `nameEnd` is the position of the colon after the name. */
export function readShortcode(text: string, start: number, nameEnd: number): Token | null {
  let end = nameEnd + 1;
  let tone = "";
  if (text[end] === ":") {
    TONE_SUFFIX.lastIndex = nameEnd;
    const [suffix = ":", digit = ""] = TONE_SUFFIX.exec(text) ?? [];
    end = nameEnd + suffix.length;
    tone = digit;
  }
  const code = text.slice(start, end);
  let node = shortcodes.get(code);
  if (!node) {
    const name = text.slice(start + 1, nameEnd);
    const emoji = getEmojiByName(name);
    const modifier = tone ? SKIN_TONE_MODIFIERS[Number(tone) - 1] : "";
    if (!emoji || modifier === undefined) return null;
    const [sign] = SIGN.exec(emoji.surrogates) ?? [];
    const drawn = getSkinToneVariant(name, modifier) ?? emoji;
    node = sign ? { type: "Text", content: sign } : toNode(drawn.surrogates, name);
    shortcodes.set(code, node);
  }
  return { node, end };
}
