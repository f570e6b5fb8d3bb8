import { type Context, Hono } from "hono";
import sharp from "sharp";
import type { Emoji, Id, Sticker } from "../../src/core/wire.ts";
import { keepFile } from "../media/files.ts";
import { asker, type Body, bodyOf, communityAsked, nothing, textIn } from "../http/request.ts";
import { newId } from "../ids.ts";
import { changesBetween, note } from "../guilds/auditLog.ts";
import { demand } from "../guilds/permissions.ts";
import { badField, notFound, Refusal } from "../http/refusal.ts";
import type { Community } from "../state.ts";
import { membersOf, tell } from "../gateway/broadcast.ts";
import { userView } from "../views.ts";

/** A community's own emoji and stickers. */
export const expressions = new Hono();

const KILOBYTE = 1024;

function homeOf(c: Context): { id: Id; community: Community } {
  const { id } = asker(c).user;
  const community = communityAsked(c, id);
  if (c.req.method !== "GET") demand(id, "MANAGE_EXPRESSIONS", community);
  return { id, community };
}

/** How many of a kind a community may have. */
function roomFor({ guild }: Community, kind: "EMOJI" | "STICKERS"): number {
  if (guild.features.includes(`MORE_${kind}`)) return 250;
  return guild.features.includes(`UNLIMITED_${kind}`) ? Number.POSITIVE_INFINITY : 50;
}

/** Keeps a picture that comes as bare Base64. */
async function imageFrom(value: unknown, path: string, folder: string, id: Id, kilobytes: number) {
  const bytes = new Uint8Array(Buffer.from(String(value ?? ""), "base64"));
  if (bytes.length > kilobytes * KILOBYTE) throw badField(path, `The picture is larger than ${kilobytes} KB.`);
  const { format, pages = 1 } = await sharp(bytes)
    .metadata()
    .catch(() => {
      throw badField(path, "This file isn't a picture.");
    });
  if (!/^(png|jpeg|webp|gif)$/.test(format)) throw badField(path, "Use a PNG, JPEG, WebP or GIF picture.");
  keepFile(`${folder}/${id}`, `image/${format}`, bytes);
  return { format, isMoving: pages > 1 };
}

// ---- emoji

const tellEmojis = (community: Community) =>
  tell(membersOf(community), "GUILD_EMOJIS_UPDATE", { guild_id: community.guild.id, emojis: community.emojis });

function emojiNameIn(body: Body, path: string): string {
  const name = String(body.name ?? "");
  if (!/^\w{2,32}$/.test(name)) throw badField(path, "Use 2 to 32 letters, digits and underscores.");
  return name;
}

expressions.get("/guilds/:g/emojis", (c) => c.json(homeOf(c).community.emojis));

expressions.post("/guilds/:g/emojis/bulk", async (c) => {
  const { id, community } = homeOf(c);
  const wishes = (await bodyOf(c)).emojis as Body[];
  if (!Array.isArray(wishes) || wishes.length > 50) throw badField("emojis", "Add at most 50 at once.");
  wishes.forEach((wish, index) => {
    emojiNameIn(wish, `emojis.${index}.name`);
  });
  const success: Emoji[] = [];
  const failed: { name: string; error: string }[] = [];
  for (const [index, wish] of wishes.entries()) {
    const emoji: Emoji = { id: newId(), name: String(wish.name), animated: false, user: userView(id) };
    try {
      const path = `emojis.${index}.image`;
      emoji.animated = (await imageFrom(wish.image, path, "emojis", emoji.id, 384)).isMoving;
      const equal = community.emojis.filter(({ animated }) => animated === emoji.animated);
      if (equal.length >= roomFor(community, "EMOJI")) throw badField(path, "There is no room for more emoji.");
    } catch (error) {
      if (!(error instanceof Refusal)) throw error;
      failed.push({ name: emoji.name, error: error.body.errors?.[0]?.message ?? error.message });
      continue;
    }
    success.push(emoji);
    community.emojis = [...community.emojis, emoji];
    const changes = changesBetween(null, emoji, ["name", "animated"]);
    note(c, community, id, "emojiCreated", { target_id: emoji.id, changes, options: { name: emoji.name } });
  }
  if (success.length > 0) tellEmojis(community);
  return c.json({ success, failed });
});

expressions.patch("/guilds/:g/emojis/:emoji", async (c) => {
  const { id, community } = homeOf(c);
  const before = community.emojis.find((one) => one.id === c.req.param("emoji"));
  if (!before) throw notFound("This emoji");
  const emoji = { ...before, name: emojiNameIn(await bodyOf(c), "name") };
  community.emojis = community.emojis.map((one) => (one === before ? emoji : one));
  tellEmojis(community);
  const changes = changesBetween(before, emoji, ["name"]);
  note(c, community, id, "emojiChanged", { target_id: emoji.id, changes, options: { name: emoji.name } });
  return c.json(emoji);
});

expressions.delete("/guilds/:g/emojis/:emoji", (c) => {
  const { id, community } = homeOf(c);
  const emoji = community.emojis.find((one) => one.id === c.req.param("emoji"));
  if (!emoji) throw notFound("This emoji");
  community.emojis = community.emojis.filter((one) => one !== emoji);
  tellEmojis(community);
  const changes = changesBetween(emoji, null, ["name", "animated"]);
  note(c, community, id, "emojiDeleted", { target_id: emoji.id, changes, options: { name: emoji.name } });
  return nothing(c);
});

// ---- stickers

const FORMATS = { png: 1, webp: 1, jpeg: 1, gif: 4 } as const;
const LOGGED = ["name", "description", "format_type"];

const tellStickers = (community: Community) =>
  tell(membersOf(community), "GUILD_STICKERS_UPDATE", {
    guild_id: community.guild.id,
    stickers: community.stickers,
  });

function wordsIn(body: Body, former?: Sticker): Pick<Sticker, "name" | "description" | "tags"> {
  const name = textIn(body, "name", [2, 30])?.trim() ?? former?.name;
  if (!name) throw badField("name", "Give the sticker a name.");
  const tags = (body.tags as string[] | undefined) ?? former?.tags ?? [];
  if (tags.length > 10 || tags.some((tag) => tag.length < 1 || tag.length > 30))
    throw badField("tags", "Use at most 10 tags of up to 30 characters.");
  return { name, tags, description: textIn(body, "description", [0, 100]) ?? former?.description ?? "" };
}

expressions.get("/guilds/:g/stickers", (c) => c.json(homeOf(c).community.stickers));

expressions.post("/guilds/:g/stickers", async (c) => {
  const { id, community } = homeOf(c);
  const body = await bodyOf(c);
  if (community.stickers.length >= roomFor(community, "STICKERS"))
    throw badField("image", "There is no room for more stickers.");
  const stickerId = newId();
  const { format, isMoving } = await imageFrom(body.image, "image", "stickers", stickerId, 512);
  const format_type = isMoving && format === "png" ? 2 : FORMATS[format as keyof typeof FORMATS];
  const sticker: Sticker = { id: stickerId, ...wordsIn(body), format_type, user: userView(id) };
  community.stickers = [...community.stickers, sticker];
  tellStickers(community);
  const changes = changesBetween(null, sticker, LOGGED);
  note(c, community, id, "stickerCreated", { target_id: sticker.id, changes, options: { name: sticker.name } });
  return c.json(sticker);
});

expressions.patch("/guilds/:g/stickers/:sticker", async (c) => {
  const { id, community } = homeOf(c);
  const before = community.stickers.find((one) => one.id === c.req.param("sticker"));
  if (!before) throw notFound("This sticker");
  const sticker = { ...before, ...wordsIn(await bodyOf(c), before) };
  community.stickers = community.stickers.map((one) => (one === before ? sticker : one));
  tellStickers(community);
  const changes = changesBetween(before, sticker, LOGGED);
  note(c, community, id, "stickerChanged", { target_id: sticker.id, changes, options: { name: sticker.name } });
  return c.json(sticker);
});

expressions.delete("/guilds/:g/stickers/:sticker", (c) => {
  const { id, community } = homeOf(c);
  const sticker = community.stickers.find((one) => one.id === c.req.param("sticker"));
  if (!sticker) throw notFound("This sticker");
  community.stickers = community.stickers.filter((one) => one !== sticker);
  tellStickers(community);
  const changes = changesBetween(sticker, null, LOGGED);
  note(c, community, id, "stickerDeleted", { target_id: sticker.id, changes, options: { name: sticker.name } });
  return nothing(c);
});
