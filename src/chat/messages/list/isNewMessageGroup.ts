import { MessageType } from "@/core/api/constants";
import type { MessageRecord } from "@/stores/messages/MessageRecord";

/** An author's run of messages has one head for so long. */
const LONGEST_GROUP = 7 * 60_000;

const mentionsAnybody = (message: MessageRecord) =>
  message.mentionEveryone || message.mentions.length > 0 || message.mentionRoles.length > 0;

let lastDay = { start: 0, end: 0 };

/** Asked several times for each message of a list, and mostly about the same day as before. */
export function startOfDay(time: number): number {
  if (!(time >= lastDay.start && time < lastDay.end)) {
    lastDay = { start: new Date(time).setHours(0, 0, 0, 0), end: new Date(time).setHours(24, 0, 0, 0) };
  }
  return lastDay.start;
}

/** Whether a message needs a head of its own, or goes on under the one of the run that `first` began. */
export function isNewMessageGroup(first: MessageRecord | undefined, message: MessageRecord): boolean {
  if (!first || message.type === MessageType.REPLY) return true;
  if (first.isSystemMessage() || message.isSystemMessage())
    return first.isSystemMessage() !== message.isSystemMessage();
  const isOtherAuthor =
    first.authorId !== message.authorId ||
    (message.webhookId !== undefined && first.author.username !== message.author.username);
  if (isOtherAuthor || message.timestamp - first.timestamp > LONGEST_GROUP) return true;
  if (startOfDay(first.timestamp) !== startOfDay(message.timestamp)) return true;
  // A silent message among others would pass for one that notified.
  return message.isSilent ? !first.isSilent : first.isSilent && mentionsAnybody(message);
}
