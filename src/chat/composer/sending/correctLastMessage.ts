import { t } from "@lingui/core/macro";
import type { Id } from "@/core/wire/common";
import type { MessageRecord } from "@/stores/messages/MessageRecord";
import { MessageStore } from "@/stores/messages/MessageStore";
import { enqueueEdit, lastEdit } from "@/stores/messages/messageActions";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import { checkLength } from "./checkLength";
import { sedEditPattern } from "./parseSlashCommand";
import { whenLastIsEditable } from "./whenLastIsEditable";

/** Also after an edit that is still being saved, which an older text would undo. */
async function getLatestContent({ id, channelId, content }: MessageRecord): Promise<string> {
  if (lastEdit?.messageId !== id) return content;
  const edited = await lastEdit.edited.catch(() => undefined);
  const shown = MessageStore.getMessage(channelId, id);
  const isShown = Number(shown?.editedTimestamp) >= Date.parse(edited?.edited_timestamp ?? "");
  return edited && !isShown ? edited.content : (shown?.content ?? content);
}

/** Carries out a text that matches `sedEditPattern`. False when it failed, which the user has been told. */
export async function correctLastMessage(channelId: Id, text: string): Promise<boolean> {
  const [, source = "", replacement = "", flags] = sedEditPattern.exec(text)!;
  let pattern: string | RegExp = source;
  try {
    // A repeated group, such as "(a+)+", can keep the page busy for minutes. It is looked for as it is written.
    if (!/\)[*+{]/.test(source)) pattern = new RegExp(source, flags);
  } catch {
    ToastStore.error(t`That correction isn't a valid pattern. Nothing was changed.`);
    return false;
  }
  const message = await whenLastIsEditable(channelId);
  // That one is meant, not the one before it.
  if (MessageStore.getLastWrittenMessage(channelId)?.hasFailed) {
    ToastStore.error(t`Failed to send message.`);
    return false;
  }
  const before = message && (await getLatestContent(message));
  const content = before?.[flags ? "replaceAll" : "replace"](pattern, replacement) ?? "";
  if (!message || content === before) {
    ToastStore.error(
      message
        ? t`Your last message doesn't have that. Nothing was changed.`
        : t`There is no message of yours here to correct.`,
    );
    return false;
  }
  if (!checkLength(content.length)) return false;
  return enqueueEdit(channelId, message.id, content).then(
    () => true,
    () => false,
  );
}
