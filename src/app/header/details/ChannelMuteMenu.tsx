import { observer } from "mobx-react-lite";
import { MuteOptions } from "@/app/menus/items/MuteOptions";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { persistChannelOverride } from "@/stores/notifications/guildSettingsActions";
import { UserGuildSettingsStore } from "@/stores/notifications/UserGuildSettingsStore";
import { MenuGroup } from "@/uikit/menus/MenuGroup";

export const ChannelMuteMenu = observer(function ChannelMuteMenu({ channel }: { channel: ChannelRecord }) {
  const guildId = channel.guildId ?? null;
  return (
    <MenuGroup>
      <MuteOptions
        current={UserGuildSettingsStore.getChannelOverride(guildId, channel.id)}
        onChange={(mute) => persistChannelOverride(guildId, channel.id, mute, { persistImmediately: true })}
      />
    </MenuGroup>
  );
});
