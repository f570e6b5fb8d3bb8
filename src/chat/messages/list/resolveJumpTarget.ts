import { compareSnowflakes } from "@/core/api/snowflake";
import type { Id } from "@/core/wire/common";
import type { ChannelMessages } from "@/stores/messages/history/ChannelMessages";

/** The loaded message to which a jump leads. One that is gone is stood in for by its neighbour. */
export function resolveJumpTarget({ messages, jumpTargetId, jumpTargetOffset }: ChannelMessages): Id | null {
  if (!jumpTargetId || messages.length === 0) return null;
  const index = messages.findIndex(({ id }) => compareSnowflakes(id, jumpTargetId) >= 0);
  const nearest = index < 0 ? messages.length - 1 : index;
  // The neighbour is one step further already.
  const isGone = index >= 0 && messages[index]?.id !== jumpTargetId;
  const offset = isGone && jumpTargetOffset > 0 ? jumpTargetOffset - 1 : jumpTargetOffset;
  return (messages[nearest + offset] ?? messages[nearest])?.id ?? null;
}
