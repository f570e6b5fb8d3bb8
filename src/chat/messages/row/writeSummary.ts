import { toPlainText } from "@/chat/markdown/toPlainText";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import type { MessageRecord } from "@/stores/messages/MessageRecord";
import { resolveDisplayName } from "@/stores/users/resolveDisplayName";
import { summarizeMessage } from "./summarizeMessage";

/** A message in one line as plain text, for whatever shows or reads it outside of the page. */
export function writeSummary(message: MessageRecord, filesNote?: string): string {
  const summary = summarizeMessage(message, filesNote);
  return "note" in summary ? summary.note : toPlainText(summary.markup, message.channelId);
}

/** The same with who wrote it, for screen readers. */
export function writeForReader(message: MessageRecord): string {
  const summary = writeSummary(message);
  const { author, channelId } = message;
  if (message.isSystemMessage()) return summary;
  return `${resolveDisplayName(author, ChannelStore.getChannel(channelId)?.guildId, channelId)}: ${summary}`;
}
