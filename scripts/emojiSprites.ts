import { createHash } from "node:crypto";
import { cpSync, existsSync, readFileSync } from "node:fs";
import { mkdir, mkdtemp, rename, rm } from "node:fs/promises";
import type { Plugin } from "vite";
import { codePointKey, toneEmoji } from "../src/stores/expressions/emojiSequences.ts";
import {
  EMOJI_DIVERSITY_SPRITE_COLUMNS,
  EMOJI_SPRITE_COLUMNS,
  EMOJI_SPRITE_SIZE,
} from "../src/stores/expressions/spriteLayout.ts";

const PICTURES = "node_modules/@twemoji/svg";
/** The file names of black emoji, which the style sheet lightens on dark pages. */
const BLACK = readFileSync("src/uikit/styles/blackEmoji.css", "utf8").match(/[\da-f-]+(?=\.svg)/g)!;
const CACHE = "node_modules/.cache/emoji-sprites";
const TONES = ["\u{1f3fb}", "\u{1f3fc}", "\u{1f3fd}", "\u{1f3fe}", "\u{1f3ff}"];
const CELL = EMOJI_SPRITE_SIZE * 2;

function listSheets() {
  const marks = readFileSync("src/stores/expressions/emojiTable.txt", "utf8").split("\n")[0]!.split(" ");
  const toned = marks.filter((mark) => mark.endsWith("*")).map((mark) => mark.slice(0, -1));
  return [
    { name: "emoji", columns: EMOJI_SPRITE_COLUMNS, emojis: marks.map((mark) => mark.replace(/\*$/, "")) },
    ...TONES.map((tone) => ({
      name: codePointKey(tone),
      columns: EMOJI_DIVERSITY_SPRITE_COLUMNS,
      emojis: toned.map((emoji) => toneEmoji(emoji, tone)),
    })),
  ];
}

/** Returns an emoji's SVG. Black emoji get a grey that is visible in both dark and light pickers. */
function readPicture(emoji: string): string {
  const key = codePointKey(emoji);
  const picture = readFileSync(`${PICTURES}/${key}.svg`, "utf8");
  return BLACK.includes(key) ? picture.replace(/#31373D|#292F33/gi, "#66757F") : picture;
}

async function drawSheet({ name, columns, emojis }: ReturnType<typeof listSheets>[number], folder: string) {
  const { default: sharp } = await import("sharp");
  const [width, height] = [columns * CELL, Math.ceil(emojis.length / columns) * CELL];
  const rows: Promise<Buffer>[] = [];
  // One picture for each row: the renderer's cost per call outweighs that per emoji.
  for (let start = 0; start < emojis.length; start += columns) {
    const cells = emojis.slice(start, start + columns).map((emoji, column) =>
      readPicture(emoji)
        .replace(/<\?xml.*?\?>/, "")
        .replace(/( id="|url\(#|href="#)/g, `$1c${column}`)
        .replace(/<svg[^>]*?(viewBox="[^"]*")[^>]*>/, `<svg $1 x="${column * CELL}" width="${CELL}" height="${CELL}">`),
    );
    const row = `<svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" width="${width}" height="${CELL}">${cells.join("")}</svg>`;
    rows.push(sharp(Buffer.from(row)).ensureAlpha().raw().toBuffer());
  }
  const sheet = sharp(Buffer.concat(await Promise.all(rows)), { raw: { width, height, channels: 4 } });
  const png = { palette: true, effort: 2, dither: 0 };
  await sheet.clone().png(png).toFile(`${folder}/spritesheet-${name}@2x.png`);
  await sheet
    .resize(width / 2)
    .png(png)
    .toFile(`${folder}/spritesheet-${name}.png`);
}

/** Returns the folder of the sheets. They are drawn only if the table, the pictures or this script have changed. */
async function ensureSheets(): Promise<string> {
  const sheets = listSheets();
  const inputs = [readFileSync(`${PICTURES}/package.json`), readFileSync("scripts/emojiSprites.ts")];
  const hash = createHash("sha256")
    .update(JSON.stringify([sheets, BLACK]))
    .update(Buffer.concat(inputs))
    .digest("hex");
  const folder = `${CACHE}/${hash.slice(0, 12)}`;
  if (existsSync(folder)) return folder;
  await mkdir(CACHE, { recursive: true });
  const unfinished = await mkdtemp(`${CACHE}/unfinished-`);
  try {
    await Promise.all(sheets.map((sheet) => drawSheet(sheet, unfinished)));
    await rename(unfinished, folder);
  } catch (error) {
    await rm(unfinished, { recursive: true, force: true });
    if (!existsSync(folder)) throw error; // Otherwise another process was faster.
  }
  return folder;
}

/** Draws the picker's sprite sheets for `spriteSheets.css`, and serves a picture of each emoji below `/emoji/svg/`. */
export const emojiSprites = (): Plugin => ({
  name: "emoji-sprites",
  load: {
    filter: { id: /\/spriteSheets\.css$/ },
    async handler() {
      const folder = await ensureSheets();
      const rules = listSheets().map(({ name, columns }) => {
        const url = `/${folder}/spritesheet-${name}`;
        return `.spritesheet-${name} {
          background-image: image-set(url("${url}.png") 1x, url("${url}@2x.png") 2x);
          background-size: ${columns * EMOJI_SPRITE_SIZE}px auto;
        }`;
      });
      return rules.join("\n");
    },
  },
  configureServer({ middlewares }) {
    middlewares.use((request, _response, next) => {
      request.url = request.url?.replace(/^\/emoji\/svg\//, `/${PICTURES}/`);
      next();
    });
  },
  // Copied instead of emitted, because the bundler would list each file.
  writeBundle: ({ dir }) =>
    cpSync(PICTURES, `${dir}/emoji/svg`, { recursive: true, filter: (path) => path.endsWith("svg") }),
});
