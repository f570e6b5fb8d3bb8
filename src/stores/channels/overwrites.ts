import type { ChannelRecord } from "./ChannelRecord";
import type { PermissionOverwriteRecord } from "./PermissionOverwriteRecord";

export const isSameOverwrite = (
  one: PermissionOverwriteRecord,
  other: PermissionOverwriteRecord | undefined,
): boolean => one.type === other?.type && one.allow === other.allow && one.deny === other.deny;

/** Whether a channel has the same access as its category. Then it follows the category's changes. */
export const isSyncedWith = (
  { permissionOverwrites: own }: Pick<ChannelRecord, "permissionOverwrites">,
  { permissionOverwrites: others }: Pick<ChannelRecord, "permissionOverwrites">,
): boolean =>
  own.size === others.size &&
  [...own.values()].every((overwrite) => isSameOverwrite(overwrite, others.get(overwrite.id)));
