import type { Id } from "@/core/wire/common";
import { GuildStore } from "@/stores/guilds/GuildStore";

/** Whether deleting an emoji or sticker may also remove its file, so that old messages lose it too. */
export const canPurge = (guildId: Id): boolean =>
  GuildStore.getGuild(guildId)?.features.has("EXPRESSION_PURGE_ALLOWED") ?? false;
