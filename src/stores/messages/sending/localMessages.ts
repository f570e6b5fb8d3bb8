import { MessageState, MessageType } from "@/core/api/constants";
import { compareSnowflakes, timestampToSnowflake } from "@/core/api/snowflake";
import { serverNow } from "@/core/util/serverClock";
import type { Id } from "@/core/wire/common";
import type { User } from "@/core/wire/users";
import { lastMessageIds } from "@/stores/channels/lastMessageIds";
import { MessageRecord } from "../MessageRecord";

const SYSTEM_USER: User = {
  id: "0",
  username: "Varuzevuz",
  discriminator: "0000",
  global_name: null,
  avatar: null,
  avatar_color: null,
  bot: true,
  system: true,
  flags: 0,
};

/** Returns random values for the lowest 22 bits of an id, which only distinguish ids of the same millisecond. */
const randomBits = () => BigInt(Math.floor(Math.random() * 2 ** 22));

let lastNonce = "0";

/**
 * Returns a nonce, which is a message's id until the server gives it one. It is higher than every id in the channel,
 * even if this device's clock is slow. The server treats a known nonce as a repetition, so random bits distinguish it
 * from those that the user's other windows and devices create at the same moment.
 */
export function createNonce(channelId: Id): string {
  const earlier = [lastNonce, lastMessageIds.get(channelId)].reduce((a, b) => (compareSnowflakes(a, b) > 0 ? a : b));
  const now = String(BigInt(timestampToSnowflake(serverNow())) + randomBits());
  lastNonce = compareSnowflakes(now, earlier) > 0 ? now : String(BigInt(earlier ?? 0) + 1n + randomBits());
  return lastNonce;
}

/** Returns a notice that only this user sees. The caller adds it to the channel. */
export function createLocalSystemMessage(channelId: Id, content: string): MessageRecord {
  const id = createNonce(channelId);
  return new MessageRecord({
    id,
    channel_id: channelId,
    author: SYSTEM_USER,
    type: MessageType.CLIENT_SYSTEM,
    content,
    timestamp: new Date(serverNow()).toISOString(),
    state: MessageState.SENT,
  });
}
