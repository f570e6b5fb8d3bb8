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

/** Below its time, an id has 22 bits that only tell apart what was made in the same millisecond. */
const randomBits = () => BigInt(Math.floor(Math.random() * 2 ** 22));

let lastNonce = "0";

/**
 * The id of a message until the server gives it one. It follows every message that the channel has, whatever this
 * device's clock says. The server takes a nonce that it knows for a repeat, so it differs from those that the user's
 * other windows and devices make at the same moment.
 */
export function createNonce(channelId: Id): string {
  const earlier = [lastNonce, lastMessageIds.get(channelId)].reduce((a, b) => (compareSnowflakes(a, b) > 0 ? a : b));
  const now = String(BigInt(timestampToSnowflake(serverNow())) + randomBits());
  lastNonce = compareSnowflakes(now, earlier) > 0 ? now : String(BigInt(earlier ?? 0) + 1n + randomBits());
  return lastNonce;
}

/** A notice that only this user sees. The caller adds it to the channel. */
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
