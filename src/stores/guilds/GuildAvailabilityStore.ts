import { action, observable } from "mobx";
import type { Id } from "@/core/wire/common";
import type { GatewayEvents, Ready } from "@/core/wire/events";
import type { GuildFull } from "@/core/wire/guilds";
import type { GuildRecord } from "./GuildRecord";
import { GuildStore } from "./GuildStore";

/** The guilds that are in an outage. */
export const GuildAvailabilityStore = new (class GuildAvailabilityStore {
  /** Each guild's last known record, or null if it had none. */
  readonly unavailableGuilds = observable.map<Id, GuildRecord | null>([], { deep: false });

  get totalUnavailableGuilds(): number {
    return this.unavailableGuilds.size;
  }

  /** Returns the guild, or its last known record during an outage. */
  getLastKnown(id: Id): GuildRecord | undefined {
    return GuildStore.getGuild(id) ?? this.unavailableGuilds.get(id) ?? undefined;
  }

  @action handleConnectionOpen({ guilds }: Pick<Ready, "guilds">): void {
    this.unavailableGuilds.clear();
    for (const guild of guilds) if (guild.unavailable) this.unavailableGuilds.set(guild.id, null);
  }

  @action handleGuildCreate({ id, unavailable }: GuildFull): void {
    if (!unavailable) this.unavailableGuilds.delete(id);
  }

  /** Must run before `GuildStore` drops the record. */
  @action handleGuildDelete({ id, unavailable }: GatewayEvents["GUILD_DELETE"]): void {
    if (!unavailable) this.unavailableGuilds.delete(id);
    else if (!this.unavailableGuilds.has(id))
      this.unavailableGuilds.set(id, GuildStore.getGuild(id)?.asUnavailable() ?? null);
  }

  @action reset(): void {
    this.unavailableGuilds.clear();
  }
})();
