import { MessageType } from "@/core/api/constants";
import type { MessageRecord } from "@/stores/messages/MessageRecord";

/** Messages of one author share a header for this many milliseconds. */
const MAX_GROUP_MS = 7 * 60_000;

const mentionsAnybody = (message: MessageRecord) =>
  message.mentionEveryone || message.mentions.length > 0 || message.mentionRoles.length > 0;

/** Returns the start of the day in the device's present time zone. */
export const startOfDay = (time: number): number => new Date(time).setHours(0, 0, 0, 0);

/** Returns whether a message needs a header, or belongs to the group that `first` began. */
export function isNewMessageGroup(first: MessageRecord | undefined, message: MessageRecord): boolean {
  if (!first || message.type === MessageType.REPLY) return true;
  if (first.isSystemMessage() || message.isSystemMessage())
    return first.isSystemMessage() !== message.isSystemMessage();
  const isOtherAuthor =
    first.authorId !== message.authorId ||
    (message.webhookId !== undefined && first.author.username !== message.author.username);
  if (isOtherAuthor || message.timestamp - first.timestamp > MAX_GROUP_MS) return true;
  if (startOfDay(first.timestamp) !== startOfDay(message.timestamp)) return true;
  // Silent messages are marked only in their group's header. So a silent message can't join a normal group, nor can
  // a message with mentions join a silent one.
  return message.isSilent ? !first.isSilent : first.isSilent && mentionsAnybody(message);
}
