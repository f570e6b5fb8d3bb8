import { Permissions } from "@/core/api/Permissions";
import { DeveloperOptionsStore } from "@/core/settings/DeveloperOptionsStore";
import { PermissionStore } from "@/stores/permissions/PermissionStore";
import type { ChannelRecord } from "./ChannelRecord";

/** Whether the user may send files in the channel, from the device or from the saved media. */
export const canAttachFiles = (channel: ChannelRecord): boolean =>
  !DeveloperOptionsStore.forceNoAttachFiles && PermissionStore.canIn(channel, Permissions.ATTACH_FILES);
