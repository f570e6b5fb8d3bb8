import { toPlainText } from "@/chat/markdown/toPlainText";
import type { MessageRecord } from "@/stores/messages/MessageRecord";
import { summarizeMessage } from "./summarizeMessage";

/** A message in one line as plain text, for whatever shows or reads it outside of the page. */
export function writeSummary(message: MessageRecord, filesNote?: string): string {
  const summary = summarizeMessage(message, filesNote);
  return "note" in summary ? summary.note : toPlainText(summary.markup, message.channelId);
}
