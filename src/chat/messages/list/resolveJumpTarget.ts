import { compareSnowflakes } from "@/core/api/snowflake";
import type { Id } from "@/core/wire/common";
import type { ChannelMessages } from "@/stores/messages/history/ChannelMessages";

/**
 * Returns the id of the loaded message that a jump leads to: the target, or its neighbour if the target was deleted.
 */
export function resolveJumpTarget({ messages, jumpTargetId, jumpTargetOffset }: ChannelMessages): Id | null {
  if (!jumpTargetId || messages.length === 0) return null;
  const index = messages.findIndex(({ id }) => compareSnowflakes(id, jumpTargetId) >= 0);
  const nearest = index < 0 ? messages.length - 1 : index;
  // If the target was deleted, `nearest` is already the message after it, which is the first step of the offset.
  const isGone = index >= 0 && messages[index]?.id !== jumpTargetId;
  const offset = isGone && jumpTargetOffset > 0 ? jumpTargetOffset - 1 : jumpTargetOffset;
  return (messages[nearest + offset] ?? messages[nearest])?.id ?? null;
}
