// Writes the table of built-in emoji, src/stores/expressions/emojiTable.txt, from the Unicode data and the names people
// type. Run it again after an update of emojibase-data: `node scripts/emoji.ts`.
import { existsSync, readFileSync, writeFileSync } from "node:fs";
import { codePointKey, toneEmoji } from "../src/stores/expressions/emojiSequences.ts";

interface Entry {
  emoji: string;
  hexcode: string;
  group?: number;
  order?: number;
  version: number;
  skins?: unknown[];
}

const read = (path: string) => JSON.parse(readFileSync(`node_modules/emojibase-data/en/${path}.json`, "utf8"));
const entries: Entry[] = read("data");
const names: Record<string, string | string[]> = read("shortcodes/joypixels");

/** The groups of the data that belong to each of our categories. Regional indicators have no group. */
const categories: [string, (number | undefined)[]][] = [
  ["people", [0, 1]],
  ["nature", [3]],
  ["food", [4]],
  ["activity", [6]],
  ["travel", [5]],
  ["objects", [7]],
  ["symbols", [8, undefined]],
  ["flags", [9]],
];
const LAST_VERSION = 15;
const hasImage = (emoji: string) => existsSync(`node_modules/@twemoji/svg/${codePointKey(emoji)}.svg`);

const marks: string[] = [];
const lines: string[] = [];
for (const [category, groups] of categories) {
  lines.push(`# ${category}`);
  const members = entries.filter((entry) => groups.includes(entry.group) && entry.version <= LAST_VERSION);
  members.sort((a, b) => (a.order ?? Number.POSITIVE_INFINITY) - (b.order ?? Number.POSITIVE_INFINITY));
  for (const { emoji: written, hexcode, skins } of members) {
    // The data adds a variation selector even to emoji that are shown as pictures without it.
    const bare = written.replace(/\ufe0f$/, "");
    const emoji = /^\p{Emoji_Presentation}$/u.test(bare) ? bare : written;
    if (!hasImage(emoji)) continue;
    const known = [names[hexcode] ?? []].flat();
    // Flags get no two-letter names, because users type ":no:" and ":in:" as words.
    const typed = category === "flags" ? known.filter((name) => name.length > 2) : known;
    if (typed.length === 0) throw new Error(`${emoji} has no name`);
    const hasTones = skins !== undefined && hasImage(toneEmoji(emoji, "\u{1f3fb}"));
    marks.push(`${emoji}${hasTones ? "*" : ""}`);
    lines.push(typed.join(" "));
  }
}
// The table compresses better with all emoji first and then all names.
writeFileSync("src/stores/expressions/emojiTable.txt", `${marks.join(" ")}\n${lines.join("\n")}\n`);
console.log(`${marks.length} emoji`);
