import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import type { Id } from "@/core/wire/common";
import { toggleHideMutedChannels } from "@/stores/notifications/guildSettingsActions";
import { UserGuildSettingsStore } from "@/stores/notifications/UserGuildSettingsStore";
import { MenuItemCheckbox } from "@/uikit/menus/MenuItemCheckbox";

export const HideMutedChannelsMenuItem = observer(function HideMutedChannelsMenuItem({ guildId }: { guildId: Id }) {
  return (
    <MenuItemCheckbox
      checked={UserGuildSettingsStore.getSettings(guildId).hide_muted_channels}
      onChange={() => toggleHideMutedChannels(guildId)}
    >
      {t`Hide Muted Channels`}
    </MenuItemCheckbox>
  );
});
