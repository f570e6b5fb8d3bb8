import { computed } from "mobx";
import { getNameOrder } from "@/core/i18n/nameOrder";
import { UserSettingsStore } from "@/core/settings/UserSettingsStore";
import { GuildAvailabilityStore } from "./GuildAvailabilityStore";
import type { GuildRecord } from "./GuildRecord";
import { GuildStore } from "./GuildStore";

/** The guilds in the user's order, then unsorted ones by name. A guild in an outage keeps its place. */
export const SortedGuildStore = new (class SortedGuildStore {
  @computed get guilds(): readonly GuildRecord[] {
    const lost = [...GuildAvailabilityStore.unavailableGuilds.values()].filter((guild) => guild !== null);
    const places = new Map(UserSettingsStore.guildPositions.map((id, place) => [id, place]));
    const compare = getNameOrder();
    const placeOf = (guild: GuildRecord) => places.get(guild.id) ?? places.size;
    return [...GuildStore.getGuilds(), ...lost].sort(
      (a, b) => placeOf(a) - placeOf(b) || (places.has(a.id) ? 0 : compare(a.name, b.name)),
    );
  }
})();
