import { MessageFlags } from "@/core/api/constants";
import { compareSnowflakes } from "@/core/api/snowflake";
import type { Id } from "@/core/wire/common";
import type { Message } from "@/core/wire/messages";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { lastMessageIds } from "@/stores/channels/lastMessageIds";
import { UserStore } from "@/stores/users/UserStore";
import type { MessageRecord } from "../MessageRecord";
import { showMessageAlert } from "../showMessageAlert";
import { searchHistory } from "./fetchDelivered";
import { createNonce } from "./localMessages";
import { MessageQueue } from "./MessageQueue";
import { mayHaveArrived, postMessage } from "./postMessage";
import type { SendRequest } from "./sendRequest";
import { isCopyOf } from "./UnsentStore";

type Content = Omit<SendRequest, "nonce">;

/** Messages whose request got no clear answer, by account, channel and content. Kept in case the dialog is reopened. */
const uncertainSends = new Map<string, { nonce: string; since: Id }>();

/** Posts a message unless an earlier attempt turns out to have arrived. */
function sendOnce(channelId: Id, request: Content): Promise<Message> {
  const authorId = UserStore.currentUserId ?? "";
  const key = JSON.stringify([authorId, channelId, request]);
  const local = {
    channel_id: channelId,
    author: { id: authorId },
    content: request.content,
    message_reference: request.messageReference,
  };
  const findSince = (since: Id) =>
    searchHistory(channelId, since, (page) =>
      page.find((candidate) => compareSnowflakes(candidate.id, since) > 0 && isCopyOf(candidate, local)),
    );

  async function attempt(): Promise<Message> {
    const earlier = uncertainSends.get(key);
    const delivered = earlier && (await findSince(earlier.since));
    if (delivered) return delivered;
    const send = earlier ?? { nonce: createNonce(channelId), since: lastMessageIds.get(channelId) ?? channelId };
    try {
      return await postMessage(channelId, { ...request, nonce: send.nonce });
    } catch (error) {
      if (!mayHaveArrived(error) || UserStore.currentUserId !== authorId) throw error;
      uncertainSends.set(key, send);
      const arrived = await findSince(send.since);
      if (!arrived) throw error;
      return arrived;
    }
  }

  return MessageQueue.add(attempt, (...wait) => showMessageAlert("sendRateLimited", ...wait)).then((message) => {
    uncertainSends.delete(key);
    return message;
  });
}

/** Forwards one message. After a failure, another attempt only sends what is still missing. */
export class MessageForward {
  private readonly request: Content;
  private readonly forwardedTo = new Set<Id>();

  constructor({ id, channelId }: Pick<MessageRecord, "id" | "channelId">) {
    const guildId = ChannelStore.getChannel(channelId)?.guildId;
    this.request = {
      content: "",
      flags: MessageFlags.FORWARD,
      messageReference: { type: 1, message_id: id, channel_id: channelId, ...(guildId && { guild_id: guildId }) },
    };
  }

  /** Sends the forward, then the comment unless it is blank. */
  async sendTo(channelId: Id, comment: string): Promise<void> {
    if (!this.forwardedTo.has(channelId)) await sendOnce(channelId, this.request);
    this.forwardedTo.add(channelId);
    if (comment.trim()) await sendOnce(channelId, { content: comment });
    this.forwardedTo.delete(channelId);
  }
}
