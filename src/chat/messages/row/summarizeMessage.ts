import { plural, t } from "@lingui/core/macro";
import type { Embed } from "@/core/wire/messages";
import type { MessageRecord } from "@/stores/messages/MessageRecord";
import { stringifySystemMessage } from "@/stores/messages/systemMessages";

/** `markup` is what a user wrote, `note` the app's own description of the message. */
type Summary = { markup: string } | { note: string };

/** Returns the text that stands for blocked messages. */
export const describeBlocked = (totalMessageCount: number): string =>
  plural(totalMessageCount, {
    one: `${totalMessageCount} Blocked Message`,
    other: `${totalMessageCount} Blocked Messages`,
  });

function describeEmbed({ title, description, fields }: Embed): string {
  const parts = title || description ? [title, description] : [fields?.[0]?.name, fields?.[0]?.value];
  return parts.filter(Boolean).join(": ");
}

/** Returns a message's content in one line. `filesNote` is the text for a message with only files. */
export function summarizeMessage(message: MessageRecord, filesNote = t`Sent an attachment`): Summary {
  const { content, attachments, stickers, messageSnapshots, embeds } = message;
  if (message.blocked) return { note: describeBlocked(1) };
  const event = message.isSystemMessage() && stringifySystemMessage(message);
  if (event) return { note: event };
  if (content) return { markup: content };
  if (attachments.length > 0) return { note: filesNote };
  if (stickers.length > 0) return { note: t`Sent a sticker` };
  if (messageSnapshots?.length) return { note: t`Forwarded a message` };
  const embedText = embeds[0] && describeEmbed(embeds[0]);
  if (embedText) return { markup: embedText };
  return { note: embeds.length > 0 ? filesNote : t`Please update Nembra to view this message.` };
}
