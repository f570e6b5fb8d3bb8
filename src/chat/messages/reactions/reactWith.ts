import { openEmojiPicker } from "@/open/expressions";
import type { AnyEmoji } from "@/stores/expressions/GuildEmoji";
import { isSameEmoji, toReactionEmoji } from "@/stores/expressions/reactionEmoji";
import type { MessageRecord } from "@/stores/messages/MessageRecord";
import { MessageStore } from "@/stores/messages/MessageStore";
import { addReaction } from "@/stores/messages/reactions/reactionActions";
import { ContextMenuStore } from "@/uikit/menus/ContextMenuStore";
import { findRow } from "../list/findRow";

/**
 * Adds a reaction unless the user has it already: the server would refuse it, and the client would remove the old one.
 */
export function reactWith({ channelId, id }: MessageRecord, picked: AnyEmoji): void {
  const emoji = toReactionEmoji(picked);
  const reactions = MessageStore.getMessage(channelId, id)?.reactions;
  if (!reactions?.some((other) => other.me && isSameEmoji(other.emoji, emoji))) void addReaction(channelId, id, emoji);
}

/** Opens the emoji picker at the pressed button, the message's open menu or, after a shortcut, the end of the row. */
export function openReactionPicker(message: MessageRecord, pressed?: EventTarget | null): void {
  const button = findRow(pressed) && (pressed as Element);
  const target = button ?? document.querySelector(`[data-message-id="${message.id}"]`);
  if (!target) return;
  const { right, top } = target.getBoundingClientRect();
  void openEmojiPicker(target, {
    channelId: message.channelId,
    position: button ? "left-start" : "right-start",
    point: button ? undefined : (ContextMenuStore.contextMenu ?? { x: right, y: top }),
    onEmojiSelect: (emoji) => reactWith(message, emoji),
  });
}
