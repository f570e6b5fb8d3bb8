import { action } from "mobx";
import { RecordMap } from "@/core/util/RecordMap";
import type { Id } from "@/core/wire/common";
import type { GatewayEvents, Ready } from "@/core/wire/events";
import type { GuildFull, Role } from "@/core/wire/guilds";
import { GuildRecord } from "./GuildRecord";
import { GuildRoleRecord } from "./GuildRoleRecord";

/** The user's available guilds, with their roles. */
export const GuildStore = new (class GuildStore {
  private readonly guilds = new RecordMap<Id, GuildRecord>();

  getGuild(id: Id | null | undefined): GuildRecord | undefined {
    return id ? this.guilds.get(id) : undefined;
  }

  getGuildIds(): Id[] {
    return [...this.guilds.keys()];
  }

  getGuilds(): GuildRecord[] {
    return [...this.guilds.values()];
  }

  getGuildRoles(guildId: Id, includeEveryone = false): GuildRoleRecord[] {
    const roles = [...(this.getGuild(guildId)?.roles.values() ?? [])];
    return includeEveryone ? roles : roles.filter((role) => !role.isEveryone);
  }

  getOwnedGuilds(userId: Id): GuildRecord[] {
    return this.getGuilds().filter((guild) => guild.isOwner(userId));
  }

  @action handleConnectionOpen({ guilds }: Pick<Ready, "guilds">): void {
    this.guilds.clear();
    for (const guild of guilds) this.handleGuildCreate(guild);
  }

  @action handleGuildCreate(guild: GuildFull): void {
    if (!guild.unavailable) this.guilds.set(guild.id, GuildRecord.fromGuildReadyData(guild));
  }

  @action handleGuildUpdate({ emojis, stickers, joined_at, ...guild }: GatewayEvents["GUILD_UPDATE"]): void {
    const known = this.guilds.get(guild.id);
    if (!known) return;
    const data = { ...guild, member_count: guild.member_count ?? known.memberCount };
    this.guilds.set(guild.id, new GuildRecord(data, known.roles, joined_at ?? known.joinedAt));
  }

  @action handleGuildDelete({ id }: GatewayEvents["GUILD_DELETE"]): void {
    this.guilds.delete(id);
  }

  @action handleGuildRoleCreate({ guild_id, role }: GatewayEvents["GUILD_ROLE_CREATE"]): void {
    this.setRoles(guild_id, [role]);
  }

  @action handleGuildRoleUpdate({ guild_id, role }: GatewayEvents["GUILD_ROLE_UPDATE"]): void {
    this.setRoles(guild_id, [role]);
  }

  @action handleGuildRoleUpdateBulk({ guild_id, roles }: GatewayEvents["GUILD_ROLE_UPDATE_BULK"]): void {
    this.setRoles(guild_id, roles);
  }

  @action handleGuildRoleDelete({ guild_id, role_id }: GatewayEvents["GUILD_ROLE_DELETE"]): void {
    const guild = this.guilds.get(guild_id);
    if (!guild) return;
    const roles = new Map(guild.roles);
    roles.delete(role_id);
    this.guilds.set(guild_id, guild.withRoles(roles));
  }

  @action reset(): void {
    this.guilds.clear();
  }

  private setRoles(guildId: Id, changed: readonly Role[]): void {
    const guild = this.guilds.get(guildId);
    if (!guild) return;
    const roles = new Map(guild.roles);
    for (const role of changed) roles.set(role.id, new GuildRoleRecord(guildId, role));
    this.guilds.set(guildId, guild.withRoles(roles));
  }
})();
