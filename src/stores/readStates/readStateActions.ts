import { MESSAGE_PAGE_SIZE } from "@/core/api/constants";
import { Endpoints } from "@/core/api/Endpoints";
import { compareSnowflakes, timestampToSnowflake } from "@/core/api/snowflake";
import { HttpClient } from "@/core/http/HttpClient";
import { Logger } from "@/core/util/Logger";
import type { Id } from "@/core/wire/common";
import type { Message } from "@/core/wire/messages";
import { normalizeMessages } from "@/core/wire/normalize/messages";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { lastMessageIds } from "@/stores/channels/lastMessageIds";
import { MessageStore } from "@/stores/messages/MessageStore";
import { ReadStateStore } from "./ReadStateStore";

const log = new Logger("ReadStates");

const RECOUNT_DELAY = 1000;
/** The most channels that are recounted at once. Each costs a request. */
export const MAX_RECOUNTED = 25;
/** The most unread messages that are fetched for a private channel. */
const MAX_COUNTED = 500;

/** Returns the guild's channels that have unread messages. */
export const getUnreadChannelIds = (guildId: Id): Id[] =>
  ChannelStore.getGuildChannels(guildId).flatMap(({ id }) => (ReadStateStore.hasUnread(id) ? id : []));

/** Makes a loaded message the first unread one of its channel. */
export async function markAsUnread(channelId: Id, messageId: Id): Promise<void> {
  const { messages } = MessageStore.getMessages(channelId);
  const index = messages.findIndex((message) => message.id === messageId);
  const message = messages[index];
  if (!message) return;
  const previousId = messages[index - 1]?.id ?? timestampToSnowflake(message.timestamp - 1);
  // An earlier ack that reached the server after this one would undo it.
  await ReadStateStore.settleAcks(channelId);
  if (!MessageStore.getMessage(channelId, messageId)) return; // Deleted meanwhile, or the account has changed.
  await sendManualAck(channelId, previousId);
}

/** Corrects the mention counts of channels that the user marked as unread while the connection was lost. */
export function correctMentionCounts(): void {
  for (const id of ReadStateStore.getMiscountedIds())
    sendManualAck(id, ReadStateStore.ackMessageId(id)).catch(() => {}); // The failure is logged.
}

/** Adds a new message to a running recount. In a busy channel, restarting each time would never end. */
export function addToRecount(message: Message): void {
  arrivals.get(message.channel_id)?.unshift(message);
}

/** Recounts channels after a user was blocked or unblocked: messages by blocked users don't count as unread. */
export function recountAfterBlock(userId: Id): void {
  for (const id of ReadStateStore.getChannelIds().filter((id) => ReadStateStore.hasUnread(id))) {
    const channel = ChannelStore.getChannel(id);
    const isTheirs = channel?.isPrivate() ? channel.recipientIds.includes(userId) : ReadStateStore.getMentionCount(id);
    if (isTheirs) recountSoon(id);
  }
}

const recounts = new Map<Id, ReturnType<typeof setTimeout>>();
/** The messages that have arrived during each recount, by channel, the newest first. */
const arrivals = new Map<Id, Message[]>();

/**
 * Recounts a channel after a short delay. Used in a new session, or if the user changes what counts as unread, but not
 * for deletions: thousands of clients would send a request at once.
 */
export function recountSoon(channelId: Id): void {
  clearTimeout(recounts.get(channelId));
  recounts.set(
    channelId,
    setTimeout(() => void recount(channelId), RECOUNT_DELAY),
  );
}

/** Fetches the channel's unread messages and counts them. */
async function recount(channelId: Id): Promise<void> {
  recounts.delete(channelId);
  if (!ReadStateStore.canTrackUnreads(channelId)) return;
  if (arrivals.has(channelId)) return recountSoon(channelId);
  const after = ReadStateStore.ackMessageId(channelId);
  const lastId = lastMessageIds.get(channelId);
  const arrived: Message[] = [];
  arrivals.set(channelId, arrived);
  try {
    // Many channels of a guild may be recounted at once, so a single page is fetched for each.
    const most = ChannelStore.getChannel(channelId)?.isPrivate() ? MAX_COUNTED : MESSAGE_PAGE_SIZE;
    let messages: Message[] = [];
    let page: Message[];
    do {
      const query = { after: messages[0]?.id ?? after, limit: MESSAGE_PAGE_SIZE };
      const { body } = await HttpClient.get({ url: Endpoints.channelMessages(channelId), query });
      page = normalizeMessages(body);
      messages = [...page, ...messages];
    } while (page.length === MESSAGE_PAGE_SIZE && messages.length < most);
    if (recounts.has(channelId)) return;
    const isCurrent =
      ReadStateStore.ackMessageId(channelId) === after && lastMessageIds.get(channelId) === (arrived[0]?.id ?? lastId);
    if (!isCurrent) recountSoon(channelId);
    else if (page.length < MESSAGE_PAGE_SIZE) {
      const later = arrived.filter(({ id }) => compareSnowflakes(id, messages[0]?.id ?? after) > 0);
      ReadStateStore.handleUnreadMessages(channelId, [...later, ...messages]);
    }
  } catch (error) {
    log.warn(`Couldn't count what is unread in ${channelId}:`, error);
  } finally {
    arrivals.delete(channelId);
  }
}

async function sendManualAck(channelId: Id, previousId: Id): Promise<void> {
  const mention_count = ReadStateStore.countMentionsAfter(channelId, previousId);
  try {
    await HttpClient.post(Endpoints.channelMessageAck(channelId, previousId), { manual: true, mention_count });
  } catch (error) {
    log.error(`Failed to manual ack ${previousId}:`, error);
    throw error;
  }
  ReadStateStore.handleMessageAck({ channel_id: channelId, message_id: previousId, mention_count, manual: true });
}
