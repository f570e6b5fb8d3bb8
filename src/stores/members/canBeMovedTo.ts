import { Permissions } from "@/core/api/Permissions";
import type { Id } from "@/core/wire/common";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { userHasPermission } from "@/stores/permissions/computePermissions";

/** Whether a user in a voice channel can be moved to `channel`. They need the permission to join it themselves. */
export const canBeMovedTo = (userId: Id, channel: ChannelRecord): boolean =>
  channel.isGuildVoice() && userHasPermission(Permissions.VIEW_CHANNEL | Permissions.CONNECT, userId, channel);
