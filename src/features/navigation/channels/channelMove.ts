import { t } from "@lingui/core/macro";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import type { ChannelMove } from "@/stores/channels/channelActions";
import type { DropPlace } from "@/uikit/drag/DragRules";
import { BOTTOM_ZONE, TOP_ZONE } from "./dropZones";

/** Why a channel or category can't be dropped on another row. */
export function findDropRefusal(
  channels: readonly ChannelRecord[],
  dragged: ChannelRecord,
  target: ChannelRecord,
): string | undefined {
  if (dragged.isGuildCategory()) return target.parentId ? t`A category can't go inside another category.` : undefined;
  const isTaker = (channel: ChannelRecord) =>
    channel.parentId === target.id && !findDropRefusal(channels, dragged, channel);
  // The heading of a category takes what none of its rows would.
  if (target.isGuildCategory() && dragged.parentId && channels.some(isTaker)) {
    return t`Drop it among that category's channels, or move it out of its own category first.`;
  }
  if (target.isGuildVoice() && !dragged.isGuildVoice()) return t`Text channels stay above voice channels.`;
}

/** Whether a category's heading takes the channel in. Its upper half leaves one without a category outside. */
export const isDropInside = (dragged: ChannelRecord, target: ChannelRecord, side: DropPlace["side"]): boolean =>
  target.isGuildCategory() && !dragged.isGuildCategory() && (side === "after" || Boolean(dragged.parentId));

/** The move that a drop means, given the community's channels in order. None when nothing would change. */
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
  // Between voice channels, the place is the one that was pointed at, also where a text channel was made after them.
  const isAmongVoice = !isInside && target?.isGuildVoice() && dragged.isGuildVoice();
  if (newParentId && !isAmongVoice) {
    const voiceStart = others.findLastIndex((channel) => !channel.isGuildVoice()) + 1;
    position = dragged.isGuildVoice() ? Math.max(position, voiceStart) : Math.min(position, voiceStart);
  }
  if (siblings.indexOf(dragged) === position) return undefined;
  return { channelId: dragged.id, newParentId, precedingSiblingId: others[position - 1]?.id ?? null, position };
}
