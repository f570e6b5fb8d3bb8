import { randomInt } from "node:crypto";
import type { Id } from "../../src/core/wire/common.ts";
import { openLogin } from "../auth/logins.ts";
import { addChannel, CATEGORY, TEXT } from "../channels/storedChannels.ts";
import { addGuild, addMember } from "../guilds/guilds.ts";
import { addAccount } from "../users/accounts.ts";

export interface World {
  /** The first owns the guild. All are members, and have no other relationships. */
  accounts: { email: string; password: string; token: string; user_id: Id }[];
  guild_id: Id;
  channel_id: Id;
}

/** Creates new users and a guild for them, so that tests can run in parallel. */
export function freshWorld(people = 3): World {
  // Without letters, which could spell one of the names below and be found in its place.
  const mark = randomInt(1e8, 1e9);
  const accounts = ["ada", "ben", "cleo", "dov", "elif", "finn", "gus", "hana"].slice(0, people).map((name) => {
    const email = `${name}-${mark}@example.org`;
    const password = `${name}-${mark}`;
    const { user } = addAccount(
      { username: `${name}_${mark}`, global_name: name[0]!.toUpperCase() + name.slice(1), email },
      password,
    );
    return { email, password, user_id: user.id, token: openLogin(user.id, { os: "Linux", platform: "web" }).token };
  });
  const guild = addGuild({ name: `World ${mark}`, owner_id: accounts[0]!.user_id });
  const guild_id = guild.record.id;
  guild.record.features.push("DISCOVERY_DISABLED");
  for (const { user_id } of accounts) addMember(guild, user_id);
  const category = addChannel({ guild_id, type: CATEGORY, name: "Text", position: 0, permission_overwrites: [] });
  const { id: parent_id } = category.record;
  const channel = addChannel({
    guild_id,
    parent_id,
    type: TEXT,
    name: "general",
    position: 0,
    permission_overwrites: [],
  });
  return { accounts, guild_id, channel_id: channel.record.id };
}
