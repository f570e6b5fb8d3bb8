import { useEffect, useState } from "react";
import type { Id } from "@/core/wire/common";
import { ConnectionStore } from "@/gateway/ConnectionStore";
import { GuildAvailabilityStore } from "@/stores/guilds/GuildAvailabilityStore";
import { useCloseModal } from "@/uikit/modals/ModalContext";
import { SettingsNavigation } from "@/uikit/settings/SettingsNavigation";
import type { SettingsTab } from "@/uikit/settings/SettingsTab";

/** During an outage of the community everything is unknown, permissions as well: the tabs stay as they were. */
function holdTabs(guildId: Id | null, tabs: readonly SettingsTab[]): SettingsTab[] {
  const shown = new Map<SettingsTab, boolean>();
  return tabs.map((tab) => ({
    ...tab,
    isShown() {
      if (!GuildAvailabilityStore.unavailableGuilds.has(guildId ?? "")) shown.set(tab, tab.isShown?.() ?? true);
      return shown.get(tab) ?? false;
    },
  }));
}

/**
 * The navigation of a community's or channel's settings. The dialog closes when its last tab goes: with the user's
 * permissions, or with the community or channel itself.
 */
export function useManagedSettings(guildId: Id | null, tabs: readonly SettingsTab[], initialTab?: string) {
  const onClose = useCloseModal();
  const [settings] = useState(
    () =>
      new SettingsNavigation({
        tabs: holdTabs(guildId, tabs),
        onClose,
        start: initialTab ? { tab: initialTab } : undefined,
      }),
  );
  useEffect(() => ConnectionStore.syncGuildIfNeeded(guildId), [guildId]);
  const isEmpty = settings.tabs.length === 0;
  useEffect(() => {
    if (isEmpty) onClose();
  });
  return settings;
}
