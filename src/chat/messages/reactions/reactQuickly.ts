import type { MouseEvent } from "react";
import { EmojiPickerStore } from "@/stores/expressions/EmojiPickerStore";
import { getMessagePermissions } from "@/stores/messages/getMessagePermissions";
import type { MessageRecord } from "@/stores/messages/MessageRecord";
import { getSelectedText } from "@/uikit/util/getSelectedText";
import { getQuickReactions } from "./getQuickReactions";
import { reactWith } from "./reactWith";

const CONTROLS = 'a, button, input, textarea, [contenteditable="true"], [role="button"]';

/**
 * Reacts to a double-clicked message with the user's favorite emoji. Does nothing if a modifier key was held, a control
 * was clicked or text is selected.
 */
export function reactQuickly(message: MessageRecord, event: MouseEvent): void {
  const isModified = event.altKey || event.ctrlKey || event.metaKey || event.shiftKey;
  const isForControl = (event.target as Element).closest(CONTROLS) !== null;
  if (isModified || isForControl || getSelectedText() || !getMessagePermissions(message).canAddReactions) return;
  const [emoji] = getQuickReactions(message, 1);
  if (!emoji) return;
  EmojiPickerStore.track(emoji);
  reactWith(message, emoji);
}
