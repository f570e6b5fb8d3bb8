import { broadcast, membersOf, only } from "../gateway/broadcast.ts";
import { type Account, state } from "../state.ts";
import { memberView, relationshipView } from "../views.ts";

/** Broadcasts a changed user: with the private fields to themselves, without them to others. */
export function broadcastUser({ user }: Account): void {
  broadcast(only(user.id), "USER_UPDATE", user);
  for (const guild of state.guilds.values()) {
    const member = memberView(guild, user.id);
    const others = membersOf(guild);
    if (member)
      broadcast((reader) => reader !== user.id && others(reader), "GUILD_MEMBER_UPDATE", {
        ...member,
        guild_id: guild.record.id,
      });
  }
  const knows = (reader: string) => state.accounts.get(reader)!.relationships.has(user.id);
  broadcast(knows, "RELATIONSHIP_UPDATE", (reader) => relationshipView(state.accounts.get(reader)!, user.id));
}
