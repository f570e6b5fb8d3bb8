import { ChannelType } from "@/core/api/constants";
import { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import type { MessageRecord } from "./MessageRecord";

/** Returns the messages' channel. For a DM that the user has closed, it is built from the messages' authors. */
export function getMessagesChannel(messages: readonly MessageRecord[]): ChannelRecord | undefined {
  const { channelId, guildId } = messages[0]!;
  const known = ChannelStore.getChannel(channelId);
  if (known || guildId) return known;
  const other = messages.find((message) => !message.isCurrentUserAuthor());
  return new ChannelRecord({ id: channelId, type: ChannelType.DM }, other ? [other.authorId] : []);
}
