import { t } from "@lingui/core/macro";
import { MessageType } from "@/core/api/constants";
import { snowflakeToTimestamp } from "@/core/api/snowflake";
import type { Id } from "@/core/wire/common";
import { resolveDisplayName } from "@/stores/users/resolveDisplayName";
import { UserStore } from "@/stores/users/UserStore";
import type { MessageRecord } from "./MessageRecord";
import { MessageStore } from "./MessageStore";

/** Don't reorder: a join message must get the same greeting on every device. */
const GREETINGS: readonly ((username: string) => string)[] = [
  (username) => t`${username} is here. Now we can begin.`,
  (username) => t`A warm welcome to ${username}!`,
  (username) => t`Make some room on the sofa for ${username}.`,
  (username) => t`${username} has found the door. Say hello!`,
  (username) => t`Good to see you, ${username}.`,
  (username) => t`Somebody put the kettle on, ${username} is here.`,
  (username) => t`${username} just walked in as if they owned the place.`,
  (username) => t`Look who's there: ${username}!`,
  (username) => t`We saved you a seat, ${username}.`,
  (username) => t`${username} joined, and the room got brighter.`,
  (username) => t`Hello, ${username}. Mind the step.`,
  (username) => t`The rumours are true: ${username} is with us.`,
  (username) => t`${username} brought snacks. Probably.`,
  (username) => t`Everybody wave at ${username}!`,
  (username) => t`One more for the group photo: ${username}.`,
  (username) => t`${username} has landed safely.`,
  (username) => t`Welcome aboard, ${username}.`,
  (username) => t`Act natural, ${username} is watching.`,
  (username) => t`${username} is new here. Be nice.`,
  (username) => t`And then there was ${username}.`,
];

const greetMember = (messageId: Id, username: string): string =>
  GREETINGS[snowflakeToTimestamp(messageId) % GREETINGS.length]?.(username) ?? username;

export const isMissedCall = (message: MessageRecord): boolean =>
  Boolean(message.call?.endedTimestamp) &&
  !message.isCurrentUserAuthor() &&
  !message.call?.participants.includes(UserStore.currentUserId ?? "") &&
  // A user who was added to the group after the call hasn't missed it.
  !MessageStore.getMessages(message.channelId).messages.some(
    ({ type, mentions, timestamp }) =>
      type === MessageType.RECIPIENT_ADD &&
      mentions[0]?.id === UserStore.currentUserId &&
      timestamp > message.timestamp,
  );

interface Names {
  author: string;
  /** The affected user's name; empty if unknown. */
  target: string;
  /** The channel's new name; the message's content by default. */
  newName?: string;
}

/** Returns the text of a system message. Views pass placeholders for names and replace them with links. */
export function describeSystemMessage(message: MessageRecord, names: Names): string | null {
  const { author: username, target, newName = message.content } = names;
  switch (message.type) {
    case MessageType.USER_JOIN:
      return greetMember(message.id, username);
    case MessageType.CHANNEL_PINNED_MESSAGE:
      return t`${username} pinned a message to this channel.`;
    case MessageType.RECIPIENT_ADD:
      if (message.mentions[0]?.id === message.authorId) return t`${username} joined the group.`;
      return target ? t`${username} added ${target} to the group.` : t`${username} added someone to the group.`;
    case MessageType.RECIPIENT_REMOVE:
      if (message.mentions[0]?.id === message.authorId) return t`${username} has left the group.`;
      return target ? t`${username} removed ${target} from the group.` : t`${username} removed someone from the group.`;
    case MessageType.CHANNEL_NAME_CHANGE:
      return message.content
        ? t`${username} changed the channel name to ${newName}.`
        : t`${username} changed the channel name.`;
    case MessageType.CHANNEL_ICON_CHANGE:
      return t`${username} changed the channel icon.`;
    case MessageType.CALL:
      return t`${username} started a call.`;
    default:
      return null;
  }
}

/** Returns a system message with its names as plain text, for notifications and previews. */
export function stringifySystemMessage(message: MessageRecord): string | null {
  const nameOf = (userId: Id | undefined) => {
    const user = UserStore.getUser(userId);
    return user ? resolveDisplayName(user, message.guildId, message.channelId) : "";
  };
  const author = nameOf(message.authorId);
  return author ? describeSystemMessage(message, { author, target: nameOf(message.mentions[0]?.id) }) : null;
}
