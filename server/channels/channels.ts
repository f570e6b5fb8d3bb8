// Opening, changing and closing channels, with word to those who see them.
import type { Channel, Id } from "../../src/core/wire.ts";
import { changeSight } from "../guilds/members.ts";
import { openPrivate, sendMessage } from "../messages/messages.ts";
import { canSee, communityOf } from "../guilds/permissions.ts";
import { markRead } from "./readStates.ts";
import { addRoom, CATEGORY, GROUP_DM } from "./storedChannels.ts";
import { type Community, type Room, state } from "../state.ts";
import { only, readersOf, tell } from "../gateway/broadcast.ts";
import { channelView, userView } from "../views.ts";
import { leaveVoice, voicesIn } from "../voice/voice.ts";

export function openChannel(community: Community, channel: Parameters<typeof addRoom>[0]): Room {
  const siblings = siblingsIn(community, channel.parent_id ?? null);
  const position = (siblings.at(-1)?.channel.position ?? -1) + 1;
  const room = addRoom({ guild_id: community.guild.id, position, permission_overwrites: [], ...channel });
  tell(readersOf(room), "CHANNEL_CREATE", (reader) => channelView(room, reader));
  return room;
}

export function changeChannel(room: Room, changes: Partial<Channel>): void {
  const apply = () => {
    Object.assign(room.channel, changes);
    tell(readersOf(room), "CHANNEL_UPDATE", (reader) => channelView(room, reader));
  };
  const community = communityOf(room);
  if (community && changes.permission_overwrites) changeSight(community, apply);
  else apply();
}

const siblingsIn = ({ rooms }: Community, parentId: Id | null): Room[] =>
  [...rooms.values()]
    .filter(({ channel }) => channel.parent_id === parentId)
    .sort((a, b) => a.channel.position! - b.channel.position!);

/** Puts a channel behind another one, or first, and numbers its new neighbours anew. */
export function moveChannel(community: Community, room: Room, parentId: Id | null, afterId: Id | null): void {
  room.channel.parent_id = parentId;
  const others = siblingsIn(community, parentId).filter((other) => other !== room);
  others.splice(others.findIndex(({ channel }) => channel.id === afterId) + 1, 0, room);
  others.forEach(({ channel }, position) => {
    channel.position = position;
  });
  tellTogether(others);
}

function tellTogether(rooms: Room[]): void {
  tell(
    (reader) => rooms.some((room) => canSee(reader, room)),
    "CHANNEL_UPDATE_BULK",
    (reader) => ({ channels: rooms.filter((room) => canSee(reader, room)).map((room) => channelView(room, reader)) }),
  );
}

export function closeChannel(community: Community, room: Room): void {
  const { id, type } = room.channel;
  const children = type === CATEGORY ? siblingsIn(community, id) : [];
  const readers = new Set([...state.accounts.keys()].filter((userId) => canSee(userId, room)));
  for (const { channel } of children) channel.parent_id = null;
  if (children.length > 0) tellTogether(children);
  for (const voice of voicesIn(id)) leaveVoice(voice);
  state.rooms.delete(id);
  community.rooms.delete(id);
  for (const key of ["system_channel_id", "rules_channel_id", "afk_channel_id"] as const)
    if (community.guild[key] === id) community.guild[key] = null;
  tell(
    (reader) => readers.has(reader),
    "CHANNEL_DELETE",
    (reader) => channelView(room, reader),
  );
}

// ---- private channels

export function closePrivate(room: Room, userId: Id): void {
  const account = state.accounts.get(userId);
  if (!account?.openDms.delete(room.channel.id)) return;
  const last = room.posts.at(-1);
  if (last) markRead(account, room, last.id);
  tell(only(userId), "CHANNEL_DELETE", channelView(room, userId));
}

export function addToGroup(room: Room, userId: Id, byId: Id): void {
  const { id: channel_id } = room.channel;
  const before = room.people;
  room.people = [...before, userId];
  openPrivate(room, userId);
  tell(only(...before), "CHANNEL_RECIPIENT_ADD", { channel_id, user: userView(userId) });
  sendMessage(room, byId, { type: 1, mentionIds: [userId] });
}

export function removeFromGroup(room: Room, userId: Id, byId: Id, isSilent: boolean): void {
  const { id: channel_id, owner_id } = room.channel;
  if (!isSilent) sendMessage(room, byId, { type: 2, mentionIds: [userId] });
  for (const voice of voicesIn(channel_id)) if (voice.user_id === userId) leaveVoice(voice);
  tell(only(...room.people), "CHANNEL_RECIPIENT_REMOVE", { channel_id, user: userView(userId) });
  room.people = room.people.filter((id) => id !== userId);
  state.accounts.get(userId)?.openDms.delete(channel_id);
  if (owner_id === userId && room.people[0]) changeChannel(room, { owner_id: room.people[0] });
}

export function openGroup(ownerId: Id, others: readonly Id[]): Room {
  const room = addRoom({ type: GROUP_DM, owner_id: ownerId }, [...new Set([ownerId, ...others])]);
  for (const id of room.people) openPrivate(room, id);
  return room;
}
