import { Permissions } from "@/core/api/Permissions";
import { AuthenticationStore } from "@/gateway/AuthenticationStore";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { PermissionStore } from "@/stores/permissions/PermissionStore";
import type { UserRecord } from "@/stores/users/UserRecord";
import { UserStore } from "@/stores/users/UserStore";
import type { AutocompleteOption } from "./AutocompleteOption";
import { CONTAINS, fuzzyMatch } from "./fuzzyMatch";

export const MAX_OPTIONS = 10;
const collator = new Intl.Collator(undefined, { sensitivity: "accent" });

/** A community's member, or a recipient of a private channel. */
export interface Person {
  readonly user: UserRecord;
  readonly nick?: string | null;
}

/** Matches "jo" loosely and "jo#12" by the start of name and discriminator. The best come first. */
export function matchPeople<P extends Person>(people: readonly P[], query: string): P[] {
  const [name, tag] = query.toLowerCase().split("#") as [string, string?];
  if (tag === undefined)
    return fuzzyMatch(people, name, ({ user, nick }) => [nick, user.globalName, user.username, user.tag]);
  return people.filter(
    ({ user, nick }) =>
      [user.username, nick].some((text) => text?.toLowerCase().startsWith(name)) && user.discriminator.startsWith(tag),
  );
}

type Order = (a: Person, b: Person) => number;

const byUsername: Order = (a, b) => collator.compare(a.user.username, b.user.username);

/** "/ban ben" and Enter must not hit Albena. The username counts most: anybody can take another's nickname. */
function exactFirst(query: string): Order {
  const [name = ""] = query.split("#");
  const isTyped = (text?: string | null) => !!text && collator.compare(text, name) === 0;
  const rank = ({ user, nick }: Person) => (isTyped(user.username) ? 0 : [nick, user.globalName].some(isTyped) ? 1 : 2);
  return (a, b) => rank(a) - rank(b) || byUsername(a, b);
}

function findPeople(
  channel: ChannelRecord,
  members: readonly Person[],
  query: string,
  order: Order,
): AutocompleteOption[] {
  const recipients = channel.recipientIds.flatMap((id) => UserStore.getUser(id) ?? []).map((user) => ({ user }));
  return matchPeople<Person>(channel.guildId ? members : recipients, query)
    .sort(order)
    .slice(0, MAX_OPTIONS)
    .map(({ user }) => ({ type: "user", user }));
}

/** People, then @everyone and @here, then roles. */
export function findMentions(channel: ChannelRecord, members: readonly Person[], query: string): AutocompleteOption[] {
  const guild = GuildStore.getGuild(channel.guildId);
  const canMentionEveryone = !guild || PermissionStore.can(Permissions.MENTION_EVERYONE, channel);
  const [name = ""] = query.split("#");
  // Unfiltered, "@silent" or an unknown name followed by Enter would choose @everyone.
  const keywords = (["@everyone", "@here"] as const).filter(
    (keyword) => canMentionEveryone && keyword.includes(query.toLowerCase()),
  );
  const roles = [...(guild?.roles.values() ?? [])].filter(
    ({ id, mentionable }) => id !== guild?.id && (mentionable || canMentionEveryone),
  );
  return [
    ...findPeople(channel, members, query, byUsername),
    ...keywords.map((keyword) => ({ type: "special", keyword }) as const),
    ...fuzzyMatch(roles, name, (role) => [role.name], CONTAINS)
      .sort((a, b) => b.position - a.position)
      .slice(0, MAX_OPTIONS)
      .map((role) => ({ type: "role", role }) as const),
  ];
}

/** Whom a command can be aimed at. */
export function findCommandTargets(
  channel: ChannelRecord,
  members: readonly Person[],
  query: string,
  command: string | undefined,
): AutocompleteOption[] {
  if (command === "msg") return findPeople(channel, members, query, exactFirst(query));
  const { guildId } = channel;
  const permission = command === "kick" ? Permissions.KICK_MEMBERS : Permissions.BAN_MEMBERS;
  if (!guildId || !PermissionStore.can(permission, { guildId })) return [];
  const others = members.filter(({ user }) => user.id !== AuthenticationStore.currentUserId);
  return findPeople(channel, others, query, exactFirst(query));
}
