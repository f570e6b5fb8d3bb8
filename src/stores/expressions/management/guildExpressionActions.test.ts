import { when } from "mobx";
import sharp from "sharp";
import { expect, test } from "vitest";
import { signIn } from "@/app/testing";
import { EmojiStore } from "../EmojiStore";
import { GuildStickerStore } from "../GuildStickerStore";
import { PendingStickerStore } from "../PendingStickerStore";
import {
  bulkUploadGuildEmojis,
  createGuildSticker,
  deleteGuildEmoji,
  deleteGuildSticker,
  listGuildStickers,
  updateGuildEmoji,
  updateGuildSticker,
} from "./guildExpressionActions";

const picture = sharp({ create: { width: 8, height: 8, channels: 3, background: "teal" } });
const image = (await picture.png().toBuffer()).toString("base64");

test("an emoji can be renamed and deleted, but not purged without the permission for that", async () => {
  const { guildId } = await signIn();
  const names = () => EmojiStore.getGuildEmoji(guildId).map(({ name }) => name);
  const { id } = (await bulkUploadGuildEmojis(guildId, [{ name: "gull", image }])).success[0]!;
  await expect(deleteGuildEmoji(guildId, id, true)).rejects.toMatchObject({ status: 403 });
  await updateGuildEmoji(guildId, id, "tern");
  await when(() => names().includes("tern"));
  await deleteGuildEmoji(guildId, id, false);
  await when(() => names().length === 0);
});

test("a sticker's emptied description and tags are saved; a deleted sticker is no longer pending", async () => {
  const { guildId, channelId } = await signIn();
  await createGuildSticker(guildId, { name: "Gull", description: "Loud", tags: ["bird"], image });
  const { id } = (await listGuildStickers(guildId, new AbortController().signal))[0]!;
  const details = { name: "Tern", description: "", tags: [] };
  await updateGuildSticker(guildId, id, details);
  await when(() => GuildStickerStore.getStickerById(id)?.name === "Tern");
  expect(GuildStickerStore.getStickerById(id)).toMatchObject(details);

  PendingStickerStore.setPendingSticker(channelId, GuildStickerStore.getStickerById(id)!);
  expect(PendingStickerStore.getPendingSticker(channelId)?.id).toBe(id);
  await deleteGuildSticker(guildId, id, false);
  await when(() => PendingStickerStore.getPendingSticker(channelId) === null);
});
