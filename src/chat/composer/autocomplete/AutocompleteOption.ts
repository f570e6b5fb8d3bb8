import type { FavoriteMeme, Gif } from "@/core/wire/expressions";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import type { AnyEmoji } from "@/stores/expressions/GuildEmoji";
import type { GuildSticker } from "@/stores/expressions/GuildStickerStore";
import type { GuildRoleRecord } from "@/stores/guilds/GuildRoleRecord";
import type { UserRecord } from "@/stores/users/UserRecord";
import type { SlashCommandEntry } from "./slashCommandTable";

export type AutocompleteOption =
  | { type: "user"; user: UserRecord }
  | { type: "special"; keyword: "@everyone" | "@here" }
  | { type: "role"; role: GuildRoleRecord }
  | { type: "channel"; channel: ChannelRecord }
  | { type: "emoji"; emoji: AnyEmoji }
  | { type: "command"; command: SlashCommandEntry }
  | { type: "sticker"; sticker: GuildSticker }
  | { type: "meme"; meme: FavoriteMeme }
  | { type: "gif"; gif: Gif };
