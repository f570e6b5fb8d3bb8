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

/** Keeps the visible tabs during an outage of the community, while the user's permissions are unknown. */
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
 * Returns the navigation of a community's or channel's settings. The dialog closes when its last tab disappears: the
 * user has lost the permissions, or the community or channel is gone.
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
    // `accessLossNotices` tells the user if the community or channel itself is gone.
    if (!guildId || !GuildStore.getGuild(guildId)) return;
    ToastStore.createToast({ type: "info", children: t`You no longer have the right to change this`, timeout: 5000 });
  });
  return settings;
}
