import type { Id } from "@/core/wire/common";
import { GuildStore } from "@/stores/guilds/GuildStore";

/** Returns whether the community can remove the files of deleted emoji and stickers, so that old messages lose them. */
export const canPurge = (guildId: Id): boolean =>
  GuildStore.getGuild(guildId)?.features.has("EXPRESSION_PURGE_ALLOWED") ?? false;
