import { computed, observable, reaction } from "mobx";
import { persistStore } from "@/core/storage/persistStore";
import type { Id } from "@/core/wire/common";
import type { GatewayEvents } from "@/core/wire/events";
import { RouterSync } from "@/router/RouterSync";
import { replaceWith } from "@/router/RouterUtils";
import { Routes } from "@/router/Routes";

/** The guild in the URL. */
export const SelectedGuildStore = new (class SelectedGuildStore {
  /** The previously selected guild. */
  @observable accessor lastSelectedGuildId: Id | null = null;

  constructor() {
    persistStore(this, "SelectedGuildStore", ["lastSelectedGuildId"], { byAccount: true, byWindow: true });
    reaction(
      () => this.selectedGuildId,
      (_, previous) => {
        this.lastSelectedGuildId = previous;
      },
    );
  }

  /** Null in private channels, in the favorites and on other pages. */
  @computed get selectedGuildId(): Id | null {
    const { guildId } = RouterSync;
    return guildId?.startsWith("@") ? null : guildId;
  }

  /** Navigates away from a deleted guild, but not from one in an outage. */
  handleGuildDelete({ id, unavailable }: GatewayEvents["GUILD_DELETE"]): void {
    if (!unavailable && this.selectedGuildId === id) replaceWith(Routes.ME);
  }
})();
