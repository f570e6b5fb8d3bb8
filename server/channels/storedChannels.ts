import type { Channel, Id } from "../../src/core/wire.ts";
import { newId } from "../ids.ts";
import { type Room, state } from "../state.ts";

export const TEXT = 0;
export const DM = 1;
export const VOICE = 2;
export const GROUP_DM = 3;
export const CATEGORY = 4;
export const LINK = 998;

export function addRoom(channel: Pick<Channel, "type"> & Partial<Channel>, people: Id[] = []): Room {
  const room: Room = {
    channel: {
      id: newId(),
      topic: null,
      url: null,
      icon: null,
      owner_id: null,
      parent_id: null,
      bitrate: channel.type === VOICE ? 64_000 : null,
      user_limit: channel.type === VOICE ? 0 : null,
      rtc_region: null,
      last_message_id: null,
      last_pin_timestamp: null,
      nsfw: false,
      rate_limit_per_user: 0,
      flags: 0,
      ...channel,
    },
    people,
    posts: [],
  };
  state.rooms.set(room.channel.id, room);
  state.communities.get(channel.guild_id ?? "")?.rooms.set(room.channel.id, room);
  return room;
}

/** Everybody has a channel to himself. It carries his own id and stands in no list. */
export const notesOf = (userId: Id): Room => state.rooms.get(userId) ?? addRoom({ id: userId, type: DM }, [userId]);

export const privateRoom = (userId: Id, otherId: Id): Room | undefined =>
  [...state.rooms.values()].find(
    ({ channel, people }) => channel.type === DM && people.includes(userId) && people.includes(otherId),
  );
