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
