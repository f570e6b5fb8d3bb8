import type { Channel } from "../../src/core/wire/channels.ts";
import type { Id } from "../../src/core/wire/common.ts";
import { newId } from "../ids.ts";
import { type StoredChannel, state } from "../state.ts";

export const TEXT = 0;
export const DM = 1;
export const VOICE = 2;
export const GROUP_DM = 3;
export const CATEGORY = 4;
export const LINK = 998;

export function addChannel(fields: Pick<Channel, "type"> & Partial<Channel>, recipientIds: Id[] = []): StoredChannel {
  const channel: StoredChannel = {
    record: {
      id: newId(),
      topic: null,
      url: null,
      icon: null,
      owner_id: null,
      parent_id: null,
      bitrate: fields.type === VOICE ? 64_000 : null,
      user_limit: fields.type === VOICE ? 0 : null,
      rtc_region: null,
      last_message_id: null,
      last_pin_timestamp: null,
      nsfw: false,
      rate_limit_per_user: 0,
      flags: 0,
      ...fields,
    },
    recipientIds,
    messages: [],
  };
  state.channels.set(channel.record.id, channel);
  state.guilds.get(fields.guild_id ?? "")?.channels.set(channel.record.id, channel);
  return channel;
}

/** Returns the user's personal notes: a channel with the user's id, created on first use and in no channel list. */
export const notesOf = (userId: Id): StoredChannel =>
  state.channels.get(userId) ?? addChannel({ id: userId, type: DM }, [userId]);

export const findDM = (userId: Id, otherId: Id): StoredChannel | undefined =>
  [...state.channels.values()].find(
    ({ record: channel, recipientIds }) =>
      channel.type === DM && recipientIds.includes(userId) && recipientIds.includes(otherId),
  );
