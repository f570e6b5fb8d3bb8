import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { PermissionOverwriteRecord } from "@/stores/channels/PermissionOverwriteRecord";
import { holds } from "../permissions/permissionRules";

export const ROLE_OVERWRITE = 0;
export const MEMBER_OVERWRITE = 1;

export type PermissionState = "DENY" | "NEUTRAL" | "ALLOW";

export const getPermissionState = (flag: bigint, { allow, deny }: PermissionOverwriteRecord): PermissionState =>
  holds(deny, flag) ? "DENY" : holds(allow, flag) ? "ALLOW" : "NEUTRAL";

export const withPermissionState = (
  { id, type, allow, deny }: PermissionOverwriteRecord,
  mask: bigint,
  state: PermissionState,
) =>
  new PermissionOverwriteRecord(
    id,
    type,
    state === "ALLOW" ? allow | mask : allow & ~mask,
    state === "DENY" ? deny | mask : deny & ~mask,
  );

export const isSameOverwrite = (
  one: PermissionOverwriteRecord,
  other: PermissionOverwriteRecord | undefined,
): boolean => one.type === other?.type && one.allow === other.allow && one.deny === other.deny;

export const isSyncedWith = (
  { permissionOverwrites: own }: ChannelRecord,
  { permissionOverwrites: others }: ChannelRecord,
): boolean =>
  own.size === others.size &&
  [...own.values()].every((overwrite) => isSameOverwrite(overwrite, others.get(overwrite.id)));
