import type { GuildFolder } from "@/core/settings/UserSettingsStore";
import type { GuildRecord } from "@/stores/guilds/GuildRecord";

export interface RailFolder {
  key: string;
  name: string | null;
  color: number | null;
  guilds: readonly GuildRecord[];
}

export type RailEntry = GuildRecord | RailFolder;

export const isRailFolder = (entry: RailEntry): entry is RailFolder => "guilds" in entry;

/** Returns the rail's entries. A folder of two or more communities stands in the place of its first community. */
export function buildRailEntries(guilds: readonly GuildRecord[], folders: readonly GuildFolder[]): RailEntry[] {
  const folderOf = new Map<string, RailFolder>();
  for (const [index, { id, name, color, guildIds }] of folders.entries()) {
    const members = guilds.filter((guild) => guildIds.includes(guild.id));
    if (members.length < 2) continue;
    const folder = { key: `folder:${id ?? `index-${index}`}`, name, color, guilds: members };
    for (const guild of members) folderOf.set(guild.id, folder);
  }
  return [...new Set(guilds.map((guild) => folderOf.get(guild.id) ?? guild))];
}
