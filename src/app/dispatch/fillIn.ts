import type { Ready } from "@/core/wire/events";
import type { GuildFull } from "@/core/wire/guilds";

// A platform may leave out what is empty or goes without saying. It is put in before any store hears of it.

export function fillInReady(ready: Ready): void {
  ready.users ??= [];
  ready.notes ??= {};
  ready.relationships ??= [];
  ready.private_channels ??= [];
  ready.pinned_dms ??= [];
  ready.read_states ??= [];
  ready.user_guild_settings ??= [];
  ready.guilds.forEach(fillInGuild);
}

export function fillInGuild(guild: GuildFull): void {
  for (const list of ["roles", "channels", "members", "emojis", "stickers", "voice_states"] as const)
    guild[list] ??= [];
  for (const channel of guild.channels) channel.guild_id = guild.id;
}
