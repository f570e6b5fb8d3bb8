import { DeveloperOptionsStore } from "@/core/settings/DeveloperOptionsStore";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { NSFWGateStore } from "@/stores/channels/NSFWGateStore";

/** Returns false for voice and link channels and behind the age gate: such pages have no pins, members or search. */
export function showsMessages(channel: ChannelRecord): boolean {
  if (channel.isPrivate()) return true;
  const isGated = NSFWGateStore.shouldShowGate(channel.id) || DeveloperOptionsStore.mockNSFWGateReason !== "none";
  return channel.isGuildText() && !isGated;
}
