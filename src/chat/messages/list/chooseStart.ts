import type { ChannelMessages } from "@/stores/messages/history/ChannelMessages";
import { DimensionStore } from "@/stores/selection/DimensionStore";
import { type Place, UNREAD_BAR_HEIGHT } from "./MessageListScrollManager";
import type { MessageStream } from "./MessageStream";
import { resolveJumpTarget } from "./resolveJumpTarget";

export function getJumpPlace(messages: ChannelMessages, stream: MessageStream): Place | null {
  const key = stream.findKey(resolveJumpTarget(messages));
  if (key) return { kind: "item", key, beginning: stream.findBeginning(key) };
  return messages.jumpedToPresent ? { kind: "end" } : null;
}

/** Returns where a list opens: at a jump's target, where it was left, at the first unread message, or at its end. */
export function chooseStart(messages: ChannelMessages, stream: MessageStream): Place {
  const { channelId } = messages;
  const jumpPlace = getJumpPlace(messages, stream);
  if (jumpPlace?.kind === "item") return jumpPlace;

  const anchor = DimensionStore.getChannelDimensions(channelId)?.anchor;
  const left = stream.findKey(anchor?.messageId);
  if (anchor && left) return { kind: "item", key: left, offset: anchor.offset };

  const unread = stream.items.find((item) => item.kind === "divider" && item.isUnread);
  return unread ? { kind: "item", key: unread.key, offset: UNREAD_BAR_HEIGHT } : { kind: "end" };
}
