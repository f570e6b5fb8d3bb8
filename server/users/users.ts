import { type Account, state } from "../state.ts";
import { membersOf, only, tell } from "../gateway/broadcast.ts";
import { memberView, relationshipView } from "../views.ts";

/** Says that somebody's name, looks or account changed: to himself all of it, to others what they may see. */
export function tellUser({ user }: Account): void {
  tell(only(user.id), "USER_UPDATE", user);
  for (const community of state.communities.values()) {
    const member = memberView(community, user.id);
    const others = membersOf(community);
    if (member)
      tell((reader) => reader !== user.id && others(reader), "GUILD_MEMBER_UPDATE", {
        ...member,
        guild_id: community.guild.id,
      });
  }
  const knows = (reader: string) => state.accounts.get(reader)!.relationships.has(user.id);
  tell(knows, "RELATIONSHIP_UPDATE", (reader) => relationshipView(state.accounts.get(reader)!, user.id));
}
