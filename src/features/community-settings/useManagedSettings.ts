import { useEffect, useState } from "react";
import type { Id } from "@/core/wire/common";
import { ConnectionStore } from "@/gateway/ConnectionStore";
import { useCloseModal } from "@/uikit/modals/ModalContext";
import { SettingsNavigation } from "@/uikit/settings/SettingsNavigation";
import type { SettingsTab } from "@/uikit/settings/SettingsTab";

/**
 * The navigation of a community's or channel's settings. The dialog closes when its last tab goes: with the user's
 * permissions, or with the community or channel itself.
 */
export function useManagedSettings(guildId: Id | null, tabs: readonly SettingsTab[], initialTab?: string) {
  const onClose = useCloseModal();
  const [settings] = useState(
    () => new SettingsNavigation({ tabs, onClose, start: initialTab ? { tab: initialTab } : undefined }),
  );
  useEffect(() => ConnectionStore.syncGuildIfNeeded(guildId), [guildId]);
  const isEmpty = settings.tabs.length === 0;
  useEffect(() => {
    if (isEmpty) onClose();
  });
  return settings;
}
