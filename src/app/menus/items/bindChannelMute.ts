import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { persistChannelOverride } from "@/stores/notifications/guildSettingsActions";
import { UserGuildSettingsStore } from "@/stores/notifications/UserGuildSettingsStore";
import type { MuteProps } from "./MuteSheetItems";

/** Returns the props with which a menu shows and changes a channel's mute. */
export function bindChannelMute(channel: ChannelRecord): MuteProps {
  const { id } = channel;
  const guildId = channel.guildId ?? null;
  return {
    current: UserGuildSettingsStore.getChannelOverride(guildId, id),
    onChange: (mute) => persistChannelOverride(guildId, id, mute, { persistImmediately: true }),
  };
}
