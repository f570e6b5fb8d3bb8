import { t } from "@lingui/core/macro";
import type { Id } from "@/core/wire/common";
import type { MessageRecord } from "@/stores/messages/MessageRecord";
import { MessageStore } from "@/stores/messages/MessageStore";
import { enqueueEdit, lastEdit } from "@/stores/messages/messageActions";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import { checkLength } from "./checkLength";
import { sedEditPattern } from "./parseSlashCommand";
import { waitForLastEditableMessage } from "./waitForLastEditableMessage";

/** Returns the message's text with an edit that is still being saved: correcting older text would undo the edit. */
async function getLatestContent({ id, channelId, content }: MessageRecord): Promise<string> {
  if (lastEdit?.messageId !== id) return content;
  const edited = await lastEdit.edited.catch(() => undefined);
  const shown = MessageStore.getMessage(channelId, id);
  const isShown = Number(shown?.editedTimestamp) >= Date.parse(edited?.edited_timestamp ?? "");
  return edited && !isShown ? edited.content : (shown?.content ?? content);
}

/** "s/5/6/" must not change the id in a mention such as "<@15>", in an emoji or in a time. */
const OUTSIDE_MARKUP = String.raw`(?<!<(?=[@#:]|[at]:)[^<>\s]*)`;

/** Corrects the user's last message. `text` must match `sedEditPattern`. Resolves to false after showing an error. */
export async function correctLastMessage(channelId: Id, text: string): Promise<boolean> {
  const [, source = "", replacement = "", flags] = sedEditPattern.exec(text)!;
  let pattern: string | RegExp = source;
  try {
    // A pattern with a repeated group, such as "(a+)+", could keep the page busy for minutes: it is used as plain text.
    // It is also read alone: ") (" would be valid inside the group, and match any space.
    if (!/\)[*+{]/.test(source)) pattern = new RegExp(`${OUTSIDE_MARKUP}(?:${new RegExp(source).source})`, flags);
  } catch {
    ToastStore.error(t`That correction isn't a valid pattern. Nothing was changed.`);
    return false;
  }
  const message = await waitForLastEditableMessage(channelId);
  // The user means the message that failed to send, not the one before it.
  if (MessageStore.getLastOwnMessage(channelId)?.hasFailed) {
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
