import { ChannelType } from "@/core/api/constants";
import { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import type { MessageRecord } from "./MessageRecord";

/** The channel of these messages. Who is in a conversation that the user has closed, only they tell. */
export function getMessagesChannel(messages: readonly MessageRecord[]): ChannelRecord | undefined {
  const { channelId, guildId } = messages[0]!;
  const known = ChannelStore.getChannel(channelId);
  if (known || guildId) return known;
  const other = messages.find((message) => !message.isCurrentUserAuthor());
  return new ChannelRecord({ id: channelId, type: ChannelType.DM }, other ? [other.authorId] : []);
}
