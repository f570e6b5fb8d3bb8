import { t } from "@lingui/core/macro";
import { toPlainText } from "@/chat/markdown/toPlainText";
import { MessageType } from "@/core/api/constants";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import type { MessageRecord } from "@/stores/messages/MessageRecord";
import { MessageReferenceStore } from "@/stores/messages/MessageReferenceStore";
import { resolveDisplayName } from "@/stores/users/resolveDisplayName";
import { summarizeMessage } from "./summarizeMessage";

/** Returns a message in one line of plain text, for notifications and screen readers. */
export function summarizeAsText(message: MessageRecord, filesNote?: string): string {
  const summary = summarizeMessage(message, filesNote);
  return "note" in summary ? summary.note : toPlainText(summary.markup, message.channelId);
}

function writeWithAuthor(message: MessageRecord, filesNote?: string): string {
  const summary = summarizeAsText(message, filesNote);
  const { author, channelId } = message;
  if (message.isSystemMessage()) return summary;
  return `${resolveDisplayName(author, ChannelStore.getChannel(channelId)?.guildId, channelId)}: ${summary}`;
}

/** Returns a message as a screen reader reads it: with its author, its files, and the message it replies to. */
export function describeForScreenReader(message: MessageRecord): string {
  const { attachments, content, type, messageReference } = message;
  if (message.blocked) return writeWithAuthor(message);
  const files = attachments.map(({ filename }) => t`Attachment: ${{ filename }}`).join(", ");
  const answeredId = type === MessageType.REPLY && messageReference?.message_id;
  const answered = answeredId && MessageReferenceStore.getMessageReference(answeredId).message;
  const original = answered && writeWithAuthor(answered);
  return [writeWithAuthor(message, files || undefined), content && files, original && t`In reply to ${{ original }}`]
    .filter(Boolean)
    .join(", ");
}
