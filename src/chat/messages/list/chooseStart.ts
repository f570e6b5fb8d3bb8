import { compareSnowflakes } from "@/core/api/snowflake";
import type { ChannelMessages } from "@/stores/messages/history/ChannelMessages";
import { ReadStateStore } from "@/stores/readStates/ReadStateStore";
import { DimensionStore } from "@/stores/selection/DimensionStore";
import { JUMP_MARGIN, type Place, UNREAD_BAR_HEIGHT } from "./MessageListScrollManager";
import type { MessageStream } from "./MessageStream";
import { resolveJumpTarget } from "./resolveJumpTarget";

/** The item with which the unread messages begin. That may be before what is loaded. */
export function findNews(messages: ChannelMessages, stream: MessageStream): string | undefined {
  const { channelId } = messages;
  if (!ReadStateStore.hasUnread(channelId)) return undefined;
  const isWithinNew = compareSnowflakes(messages.first()?.id, ReadStateStore.ackMessageId(channelId)) > 0;
  const first = stream.findKey(ReadStateStore.getOldestUnreadMessageId(channelId));
  return first ?? (isWithinNew ? stream.items[0]?.key : undefined);
}

/** Where the list of a channel opens: at a jump's target, where it was left, at the first new message, or at the end. */
export function chooseStart(messages: ChannelMessages, stream: MessageStream): Place {
  const { channelId } = messages;
  const target = stream.findKey(resolveJumpTarget(messages));
  if (target) return { kind: "item", key: target, offset: JUMP_MARGIN };

  const anchor = DimensionStore.getChannelDimensions(channelId)?.anchor;
  const left = stream.findKey(anchor?.messageId);
  if (anchor && left) return { kind: "item", key: left, offset: anchor.offset };

  // Opened at the end, what is new would count as read.
  const line = stream.items.find((item) => item.kind === "divider" && item.isUnread)?.key;
  const first = line ?? findNews(messages, stream);
  return first ? { kind: "item", key: first, offset: UNREAD_BAR_HEIGHT } : { kind: "end" };
}
