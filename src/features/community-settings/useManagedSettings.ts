import { t } from "@lingui/core/macro";
import { useEffect, useState } from "react";
import type { Id } from "@/core/wire/common";
import { ConnectionStore } from "@/gateway/ConnectionStore";
import { GuildAvailabilityStore } from "@/stores/guilds/GuildAvailabilityStore";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { useCloseModal, useIsModalOpen } from "@/uikit/modals/ModalContext";
import { SettingsNavigation } from "@/uikit/settings/SettingsNavigation";
import type { SettingsTab } from "@/uikit/settings/SettingsTab";
import { ToastStore } from "@/uikit/toasts/ToastStore";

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
  const isOpen = useIsModalOpen();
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
    if (!isEmpty || !isOpen()) return;
    onClose();
    // The loss of the community or channel itself is told by `lostPlaces`.
    if (!guildId || !GuildStore.getGuild(guildId)) return;
    ToastStore.createToast({ type: "info", children: t`You no longer have the right to change this`, timeout: 5000 });
  });
  return settings;
}
