import { FavoritesStore } from "@/stores/favorites/FavoritesStore";
import { NagbarStore } from "@/stores/nagbars/NagbarStore";
import type { Subject } from "../Subject";

export const navigation: Subject = {
  accountStores: [FavoritesStore],
  events: {
    READY: [(data) => FavoritesStore.handleConnectionOpen(data)],
    GUILD_CREATE: [({ properties }) => NagbarStore.handleGuildUpdate(properties)],
    GUILD_SYNC: [({ properties }) => NagbarStore.handleGuildUpdate(properties)],
    GUILD_UPDATE: [(data) => NagbarStore.handleGuildUpdate(data)],
  },
};
