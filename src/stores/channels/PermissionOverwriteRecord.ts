import { parsePermissions } from "@/core/api/Permissions";
import type { Overwrite } from "@/core/wire/channels";
import type { Id } from "@/core/wire/common";

/** A channel's permission overwrite for one role or member. */
export class PermissionOverwriteRecord {
  constructor(
    readonly id: Id,
    readonly type: Overwrite["type"],
    readonly allow: bigint,
    readonly deny: bigint,
  ) {}

  static fromWire({ id, type, allow, deny }: Overwrite): PermissionOverwriteRecord {
    return new PermissionOverwriteRecord(id, type, parsePermissions(allow), parsePermissions(deny));
  }

  toJSON(): Overwrite {
    return {
      id: this.id,
      type: this.type,
      allow: String(this.allow),
      deny: String(this.deny),
    };
  }
}
