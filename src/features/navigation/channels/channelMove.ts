import { t } from "@lingui/core/macro";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import type { ChannelMove } from "@/stores/channels/channelActions";
import type { DropPlace } from "@/uikit/drag/DragRules";
import { BOTTOM_ZONE, TOP_ZONE } from "./dropZones";

/** Returns why a channel or category can't be dropped on another row, or undefined if it can. */
export function findDropRefusal(
  channels: readonly ChannelRecord[],
  dragged: ChannelRecord,
  target: ChannelRecord,
): string | undefined {
  if (dragged.isGuildCategory()) return target.parentId ? t`A category can't go inside another category.` : undefined;
  const acceptsDrop = (channel: ChannelRecord) =>
    channel.parentId === target.id && !findDropRefusal(channels, dragged, channel);
  // If the channel is in a category, the heading of another one accepts it only if none of that category's rows does.
  if (target.isGuildCategory() && dragged.parentId && channels.some(acceptsDrop)) {
    return t`Drop it among that category's channels, or move it out of its own category first.`;
  }
  if (target.isGuildVoice() && !dragged.isGuildVoice()) return t`Text channels stay above voice channels.`;
}

/**
 * Returns whether a drop on a category's heading puts the channel into that category. On the heading's upper half, a
 * channel without a category stays outside.
 */
export const isDropInside = (dragged: ChannelRecord, target: ChannelRecord, side: DropPlace["side"]): boolean =>
  target.isGuildCategory() && !dragged.isGuildCategory() && (side === "after" || Boolean(dragged.parentId));

/**
 * Returns the move that a drop causes, or undefined if it changes nothing. `channels` are the community's, in order.
 */
export function computeChannelMove(
  channels: readonly ChannelRecord[],
  dragged: ChannelRecord,
  { id, side }: DropPlace,
): ChannelMove | undefined {
  const target = channels.find((channel) => channel.id === id);
  if (target === dragged || (!target && id !== TOP_ZONE && id !== BOTTOM_ZONE)) return undefined;
  const isInside = target && isDropInside(dragged, target, side);
  const newParentId = isInside ? id : (target?.parentId ?? null);
  const siblings = channels.filter(({ parentId }) => parentId === newParentId);
  const others = siblings.filter((channel) => channel !== dragged);

  let position = id === TOP_ZONE ? 0 : others.length;
  if (target && !isInside) position = others.indexOf(target) + Number(side === "after");
  // A voice channel that is dropped beside another goes exactly there, even if a text channel has a later position.
  const isAmongVoice = !isInside && target?.isGuildVoice() && dragged.isGuildVoice();
  if (newParentId && !isAmongVoice) {
    const voiceStart = others.findLastIndex((channel) => !channel.isGuildVoice()) + 1;
    position = dragged.isGuildVoice() ? Math.max(position, voiceStart) : Math.min(position, voiceStart);
  }
  if (siblings.indexOf(dragged) === position) return undefined;
  return { channelId: dragged.id, newParentId, precedingSiblingId: others[position - 1]?.id ?? null, position };
}
