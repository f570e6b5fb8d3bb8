// Coming, going and changing in a community.
import type { Id } from "../../src/core/wire.ts";
import { addMember } from "./guilds.ts";
import { sendMessage } from "../messages/messages.ts";
import { canSee } from "./permissions.ts";
import { type Community, type Membership, state } from "../state.ts";
import { membersOf, only, tell } from "../gateway/broadcast.ts";
import { channelView, communityView, memberView, userView } from "../views.ts";
import { leaveVoice } from "../voice/voice.ts";

const HIDES_JOINS = 1;

export function join(community: Community, userId: Id, how: Partial<Membership> = {}): void {
  if (community.members.has(userId)) return;
  const { id: guild_id, system_channel_id, system_channel_flags } = community.guild;
  addMember(community, userId, how);
  const account = state.accounts.get(userId);
  if (account?.settings.default_guilds_restricted) {
    account.settings.restricted_guilds = [...account.settings.restricted_guilds, guild_id];
    tell(only(userId), "USER_SETTINGS_UPDATE", account.settings);
  }
  showCommunity(community, userId);
  const others = membersOf(community);
  const member = { ...memberView(community, userId)!, guild_id };
  tell((reader) => reader !== userId && others(reader), "GUILD_MEMBER_ADD", member);
  const lobby = state.rooms.get(system_channel_id ?? "");
  if (lobby && !(system_channel_flags & HIDES_JOINS)) sendMessage(lobby, userId, { type: 7 });
}

/** Brings a community to somebody's devices, with who is there. */
export function showCommunity(community: Community, userId: Id): void {
  const present = [...community.members.keys()].filter((id) => id !== userId && state.presences.has(id));
  const { id: guild_id } = community.guild;
  tell(only(userId), "GUILD_CREATE", communityView(community, userId, present));
  const presences = present.map((id) => ({ guild_id, user: { id }, ...state.presences.get(id)! }));
  if (presences.length > 0) tell(only(userId), "PRESENCE_UPDATE_BULK", { guild_id, presences });
}

export function leave(community: Community, userId: Id): void {
  const { id: guild_id } = community.guild;
  for (const voice of state.voice.values())
    if (voice.user_id === userId && voice.guild_id === guild_id) leaveVoice(voice);
  community.members.delete(userId);
  tell(membersOf(community), "GUILD_MEMBER_REMOVE", { guild_id, user: userView(userId) });
  tell(only(userId), "GUILD_DELETE", { id: guild_id });
}

/** Who came by a temporary invite goes with his last connection, unless he was given a role. */
export function endVisits(userId: Id): void {
  if ([...state.sessions.values()].some(({ login }) => login.userId === userId)) return;
  for (const community of state.communities.values()) {
    const isGuest = state.guests.delete(`${community.guild.id}:${userId}`);
    if (isGuest && community.members.get(userId)?.roles.length === 0) leave(community, userId);
  }
}

export function updateMember(community: Community, userId: Id, changes: Partial<Membership>): void {
  changeSight(community, () => {
    Object.assign(community.members.get(userId)!, changes);
    const member = { ...memberView(community, userId)!, guild_id: community.guild.id };
    tell(membersOf(community), "GUILD_MEMBER_UPDATE", member);
  });
}

/** Makes a change of roles or overwrites, and shows or hides the channels that it opens or closes for anybody. */
export function changeSight(community: Community, change: () => void): void {
  const readers = new Set([...state.sessions.values()].map(({ login }) => login.userId).filter(membersOf(community)));
  const seen = new Map([...readers].map((reader) => [reader, roomsSeenBy(community, reader)]));
  change();
  for (const [reader, before] of seen) {
    const now = roomsSeenBy(community, reader);
    for (const room of now) if (!before.has(room)) tell(only(reader), "CHANNEL_CREATE", channelView(room, reader));
    for (const room of before)
      if (!now.has(room) && state.rooms.has(room.channel.id))
        tell(only(reader), "CHANNEL_DELETE", channelView(room, reader));
  }
}

const roomsSeenBy = (community: Community, reader: Id) =>
  new Set([...community.rooms.values()].filter((room) => canSee(reader, room)));
