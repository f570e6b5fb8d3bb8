import { useState } from "react";
import type { Id } from "@/core/wire/common";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { GuildAvailabilityStore } from "@/stores/guilds/GuildAvailabilityStore";

/** Returns the channel, or its last known state during an outage of its community. For observer components. */
export function useKnownChannel(channelId: Id): ChannelRecord | undefined {
  const channel = ChannelStore.getChannel(channelId);
  const [lastKnown, setLastKnown] = useState(channel);
  if (channel && channel !== lastKnown) setLastKnown(channel);
  const isInOutage = GuildAvailabilityStore.unavailableGuilds.has(lastKnown?.guildId ?? "");
  return channel ?? (isInOutage ? lastKnown : undefined);
}
