import type { Id } from "@/core/wire/common";
import { MessageStore } from "@/stores/messages/MessageStore";
import { enqueueEdit, startEditing } from "@/stores/messages/messageActions";

/** "s/what/by what/" corrects the last own message, with "g" behind it everywhere. */
export const CORRECTION = /^s\/([^/]+)\/([^/]+)(?:\/(g)?)?$/;

/** Does what such a text says. False when it isn't one, or its pattern can't be read. */
export function correctLastMessage(channelId: Id, text: string): boolean {
  const [, source, replacement, flags] = CORRECTION.exec(text) ?? [];
  if (!source || !replacement) return false;
  let pattern: RegExp;
  try {
    pattern = new RegExp(source, flags);
  } catch {
    return false;
  }
  const message = MessageStore.getLastEditableMessage(channelId);
  const content = message?.content.replace(pattern, replacement);
  if (message && content !== message.content) void enqueueEdit(channelId, message.id, content);
  return true;
}

/** Opens the last own message for a change, where there is one. */
export function editLastMessage(channelId: Id): boolean {
  const message = MessageStore.getLastEditableMessage(channelId);
  if (message) startEditing(channelId, message.id, message.content);
  return message !== undefined;
}
