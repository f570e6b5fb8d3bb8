import { t } from "@lingui/core/macro";
import { Permissions } from "@/core/api/Permissions";
import type { Id } from "@/core/wire/common";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { type ChannelMove, moveChannel } from "@/stores/channels/channelActions";
import { getChannelActions } from "@/stores/channels/getChannelActions";
import { describeUnsyncedAccess } from "@/stores/channels/unsyncedAccess";
import { canBeMovedTo } from "@/stores/members/canBeMovedTo";
import { updateMember } from "@/stores/members/memberActions";
import { UserGuildSettingsStore } from "@/stores/notifications/UserGuildSettingsStore";
import { PermissionStore } from "@/stores/permissions/PermissionStore";
import type { DragRules, DropPlace, DropPlan } from "@/uikit/drag/DragRules";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import { computeChannelMove, findDropRefusal, isDropInside } from "./channelMove";
import { BOTTOM_ZONE, TOP_ZONE } from "./dropZones";
import { getShownGroups } from "./getShownGroups";

/** A voice participant's row id is "channelId/userId", that of one of their devices "channelId/userId/connectionId". */
function parseRowId(rowId: string) {
  const [channelId, userId, connectionId] = rowId.split("/");
  return { channel: ChannelStore.getChannel(channelId), userId, connectionId };
}

function planMemberMove(
  guildId: Id,
  userId: Id,
  from: ChannelRecord,
  to: ChannelRecord,
  connection_id?: string,
): DropPlan {
  const mark = { id: to.id, side: "inside" } as const;
  if (to === from) return { mark };
  if (!to.isGuildVoice()) return { mark, refusal: t`People can only be moved to a voice channel.` };
  if (!canBeMovedTo(userId, to)) {
    return { mark, refusal: t`They don't have permission to join that channel.` };
  }
  return {
    mark,
    move: { key: to.id, apply: () => updateMember(guildId, userId, { channel_id: to.id, connection_id }) },
  };
}

/** Returns where the drop mark shows: at the row's new place, which isn't always beside the row under the pointer. */
function findMark(guildId: Id, dragged: ChannelRecord, place: DropPlace): DropPlan["mark"] {
  const { id, side } = place;
  if (id === TOP_ZONE) return { id, side: "after" };
  const findGroup = (categoryId: Id | null) =>
    getShownGroups(guildId, undefined).find(({ category }) => (category?.id ?? null) === categoryId);
  if (id === BOTTOM_ZONE) {
    if (dragged.isGuildCategory()) return { id, side: "before" };
    // Channels without a category stand above all categories.
    const above = findGroup(null)?.channels.findLast(
      (channel) => channel !== dragged && (dragged.isGuildVoice() || !channel.isGuildVoice()),
    );
    return { id: above?.id ?? TOP_ZONE, side: "after" };
  }
  const target = ChannelStore.getChannel(id);
  if (!target?.isGuildCategory()) {
    if (!dragged.isGuildVoice() || !target || target.isGuildVoice()) return place;
    // Voice channels stand below the others.
    const lastText = findGroup(target.parentId)?.channels.findLast((channel) => !channel.isGuildVoice());
    return { id: lastText?.id ?? id, side: "after" };
  }
  if (isDropInside(dragged, target, side)) return { id, side: "inside" };
  if (side === "before") return place;
  return { id: findGroup(id)?.channels.at(-1)?.id ?? id, side };
}

async function applyMove(guildId: Id, move: ChannelMove) {
  const channel = ChannelStore.getChannel(move.channelId);
  const category = ChannelStore.getChannel(move.newParentId);
  await moveChannel(guildId, move);
  if (!channel || !category || channel.parentId === category.id) return;
  const children = describeUnsyncedAccess(channel, category);
  if (children) ToastStore.createToast({ type: "info", children, timeout: 5000 });
}

export const getChannelDragRules = (guildId: Id): DragRules => ({
  canDrag(rowId) {
    const { channel, userId } = parseRowId(rowId);
    if (!channel) return false;
    return userId ? PermissionStore.can(Permissions.MOVE_MEMBERS, { guildId }) : getChannelActions(channel).canArrange;
  },

  plan(rowId, place) {
    const { channel: dragged, userId, connectionId } = parseRowId(rowId);
    const { channel: target, userId: targetUserId } = parseRowId(place.id);
    if (!dragged) return null;
    if (userId) return target ? planMemberMove(guildId, userId, dragged, target, connectionId) : null;
    if (targetUserId) return null;

    const mark = findMark(guildId, dragged, place);
    const isOwnRow = target === dragged || target?.parentId === dragged.id;
    if (isOwnRow) return { mark };
    const channels = ChannelStore.getGuildChannels(guildId);
    // Without the channels of collapsed categories: their rows may be hidden, so the heading must accept the drop.
    const isOpen = ({ parentId }: ChannelRecord) => !UserGuildSettingsStore.isChannelCollapsed(guildId, parentId ?? "");
    const refusal = target && findDropRefusal(channels.filter(isOpen), dragged, target);
    if (refusal) return { mark, refusal };
    const move = computeChannelMove(channels, dragged, place);
    return { mark, move: move && { key: JSON.stringify(move), apply: () => applyMove(guildId, move) } };
  },
});
