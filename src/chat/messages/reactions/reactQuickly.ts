import type { MouseEvent } from "react";
import { EmojiPickerStore } from "@/stores/expressions/EmojiPickerStore";
import { toReactionEmoji } from "@/stores/expressions/reactionEmoji";
import { getMessagePermissions } from "@/stores/messages/getMessagePermissions";
import type { MessageRecord } from "@/stores/messages/MessageRecord";
import { addReaction } from "@/stores/messages/reactions/reactionActions";
import { getQuickReactions } from "./getQuickReactions";

const CONTROLS = 'a, button, input, textarea, [contenteditable="true"], [role="button"]';

/** A double click reacts with the emoji that the user likes best, unless it was meant for something else. */
export function reactQuickly(message: MessageRecord, event: MouseEvent): void {
  const isModified = event.altKey || event.ctrlKey || event.metaKey || event.shiftKey;
  const isForControl = (event.target as Element).closest(CONTROLS) !== null;
  const selection = getSelection();
  const isSelecting = selection?.type === "Range" && selection.toString().trim() !== "";
  if (isModified || isForControl || isSelecting || !message.isSent || !getMessagePermissions(message).canAddReactions)
    return;
  const [emoji] = getQuickReactions(message, 1);
  if (!emoji) return;
  EmojiPickerStore.track(emoji);
  void addReaction(message.channelId, message.id, toReactionEmoji(emoji));
}
