import { parsePermissions } from "@/core/api/Permissions";
import type { Id } from "@/core/wire/common";
import type { Role } from "@/core/wire/guilds";

export class GuildRoleRecord {
  readonly permissions: bigint;

  constructor(
    readonly guildId: Id,
    private readonly data: Role,
  ) {
    this.permissions = parsePermissions(data.permissions);
  }

  get id() {
    return this.data.id;
  }
  get name() {
    return this.data.name;
  }
  /** 0 is no colour. */
  get color() {
    return this.data.color;
  }
  /** The higher, the more senior. */
  get position() {
    return this.data.position;
  }
  get hoistPosition() {
    return this.data.hoist_position ?? null;
  }
  get hoist() {
    return this.data.hoist;
  }
  get mentionable() {
    return this.data.mentionable;
  }

  /** The role's order in the member list. */
  get effectiveHoistPosition() {
    return this.hoistPosition ?? this.position;
  }
  /** The @everyone role has the guild's id. */
  get isEveryone() {
    return this.id === this.guildId;
  }

  withUpdates(update: Partial<Omit<Role, "id">>): GuildRoleRecord {
    return new GuildRoleRecord(this.guildId, { ...this.data, ...update });
  }

  toJSON() {
    return this.data;
  }
}
