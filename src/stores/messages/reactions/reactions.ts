import type { Message, ReactionEmoji } from "@/core/wire/messages";
import { isSameEmoji } from "@/stores/expressions/reactionEmoji";

export type MessageReaction = Readonly<Message["reactions"][number]>;

/**
 * Returns the list after one user's reaction was added or removed, or the same list if nothing changes. The user's own
 * reaction is shown before its event arrives, so that event must not count it again.
 */
export function withReaction(
  reactions: readonly MessageReaction[],
  emoji: ReactionEmoji,
  isAdded: boolean,
  isOwn: boolean,
): readonly MessageReaction[] {
  const index = reactions.findIndex((reaction) => isSameEmoji(reaction.emoji, emoji));
  const known = reactions[index];
  if (!known) return isAdded ? [...reactions, { emoji, count: 1, ...(isOwn && { me: true }) }] : reactions;
  if (isOwn && Boolean(known.me) === isAdded) return reactions;

  const count = known.count + (isAdded ? 1 : -1);
  if (count <= 0) return reactions.toSpliced(index, 1);
  const isMine = isOwn ? isAdded : known.me;
  return reactions.with(index, { emoji: known.emoji, count, ...(isMine && { me: true }) });
}
