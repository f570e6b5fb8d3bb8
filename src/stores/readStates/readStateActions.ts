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
/** Each is a request. */
export const MOST_RECOUNTED = 25;
/** In one private conversation. */
const MOST_COUNTED = 500;

/** The channels of a community in which something is new. */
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
  await sendMark(channelId, previousId);
}

/** What was said while the connection was cut is known now: a mark made meanwhile may have named too few mentions. */
export function correctMarks(): void {
  for (const id of ReadStateStore.getMiscountedIds()) sendMark(id, ReadStateStore.ackMessageId(id)).catch(() => {}); // Logged.
}

/** In a busy channel something always arrives while it is counted, and asking again would never end. */
export function addToRecount(message: Message): void {
  arrivals.get(message.channel_id)?.unshift(message);
}

/** What somebody has written is news no longer when they are blocked, and news again when they no longer are. */
export function recountAfterBlock(userId: Id): void {
  for (const id of ReadStateStore.getChannelIds().filter((id) => ReadStateStore.hasUnread(id))) {
    const channel = ChannelStore.getChannel(id);
    const isTheirs = channel?.isPrivate() ? channel.recipientIds.includes(userId) : ReadStateStore.getMentionCount(id);
    if (isTheirs) recountSoon(id);
  }
}

const recounts = new Map<Id, ReturnType<typeof setTimeout>>();
/** What has arrived while the platform was asked, by channel, the newest first. */
const arrivals = new Map<Id, Message[]>();

/** When a session begins, or the user has changed what counts. Others' deletions are no reason: thousands hear of them. */
export function recountSoon(channelId: Id): void {
  clearTimeout(recounts.get(channelId));
  recounts.set(
    channelId,
    setTimeout(() => void recount(channelId), RECOUNT_DELAY),
  );
}

/** Asks the platform for what is unread. */
async function recount(channelId: Id): Promise<void> {
  recounts.delete(channelId);
  if (!ReadStateStore.canTrackUnreads(channelId)) return;
  if (arrivals.has(channelId)) return recountSoon(channelId);
  const after = ReadStateStore.ackMessageId(channelId);
  const lastId = lastMessageIds.get(channelId);
  const arrived: Message[] = [];
  arrivals.set(channelId, arrived);
  try {
    // Many channels of a community may be asked about at once, and none of them for more than a page.
    const most = ChannelStore.getChannel(channelId)?.isPrivate() ? MOST_COUNTED : MESSAGE_PAGE_SIZE;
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

async function sendMark(channelId: Id, previousId: Id): Promise<void> {
  const mention_count = ReadStateStore.countMentionsAfter(channelId, previousId);
  try {
    await HttpClient.post(Endpoints.channelMessageAck(channelId, previousId), { manual: true, mention_count });
  } catch (error) {
    log.error(`Failed to manual ack ${previousId}:`, error);
    throw error;
  }
  ReadStateStore.handleMessageAck({ channel_id: channelId, message_id: previousId, mention_count, manual: true });
}
