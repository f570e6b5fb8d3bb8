import { openEmojiPicker } from "@/open/expressions";
import type { AnyEmoji } from "@/stores/expressions/GuildEmoji";
import { isSameEmoji, toReactionEmoji } from "@/stores/expressions/reactionEmoji";
import type { MessageRecord } from "@/stores/messages/MessageRecord";
import { MessageStore } from "@/stores/messages/MessageStore";
import { addReaction } from "@/stores/messages/reactions/reactionActions";
import { ContextMenuStore } from "@/uikit/menus/ContextMenuStore";
import { findRow } from "../list/findRow";

/** Adds a picked emoji. One that the user has added already is left alone: a refusal would take it back. */
export function reactWith({ channelId, id }: MessageRecord, picked: AnyEmoji): void {
  const emoji = toReactionEmoji(picked);
  const reactions = MessageStore.getMessage(channelId, id)?.reactions;
  if (!reactions?.some((other) => other.me && isSameEmoji(other.emoji, emoji))) void addReaction(channelId, id, emoji);
}

/** Opens the picker beside the pressed button of the message, where its menu was, or after a key at the end of its row. */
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
