import { t } from "@lingui/core/macro";
import type { Id } from "@/core/wire/common";
import { getMessagePermissions } from "@/stores/messages/getMessagePermissions";
import type { MessageRecord } from "@/stores/messages/MessageRecord";
import { MessageStore } from "@/stores/messages/MessageStore";
import { enqueueEdit } from "@/stores/messages/messageActions";
import { ToastStore } from "@/uikit/toasts/ToastStore";

/** "s/what/by what/" corrects the last own message, with "g" behind it everywhere. */
export const sedEditPattern = /^s\/([^/]+)\/([^/]+)(?:\/(g)?)?$/;

export function getLastEditableMessage(channelId: Id): MessageRecord | undefined {
  const message = MessageStore.getLastEditableMessage(channelId);
  return message && getMessagePermissions(message).canEditMessage ? message : undefined;
}

/** Carries out a text that matches `sedEditPattern`. False when it failed, which the user has been told. */
export async function correctLastMessage(channelId: Id, text: string): Promise<boolean> {
  const [, source, replacement, flags] = sedEditPattern.exec(text)!;
  let pattern: RegExp;
  try {
    pattern = new RegExp(source!, flags);
  } catch {
    ToastStore.error(t`That correction isn't a valid pattern. Nothing was changed.`);
    return false;
  }
  const message = getLastEditableMessage(channelId);
  const content = message?.content.replace(pattern, replacement!);
  if (!message || content === message.content) return true;
  return enqueueEdit(channelId, message.id, content).then(
    () => true,
    () => false,
  );
}
