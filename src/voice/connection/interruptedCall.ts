import { WindowStorage } from "@/core/storage/AppStorage";
import type { Id } from "@/core/wire/common";
import { UserStore } from "@/stores/users/UserStore";
import { LocalVoiceStateStore } from "../state/LocalVoiceStateStore";
import { VoiceConnectionStore } from "../state/VoiceConnectionStore";

const MAX_AGE_MS = 30_000;

export interface InterruptedCall {
  guildId: Id | null;
  channelId: Id;
  connectionId: string | null;
  needsUnmute: boolean;
  endedAt: number;
}

const getKey = () => `InterruptedCall:${UserStore.currentUserId}`;

/** Stores the current call when the page unloads. */
export function storeInterruptedCall(): void {
  const { guildId, channelId, connectionId } = VoiceConnectionStore;
  if (!channelId) return;
  const { needsUnmute } = LocalVoiceStateStore;
  const call: InterruptedCall = { guildId, channelId, connectionId, needsUnmute, endedAt: Date.now() };
  WindowStorage.setJSON(getKey(), call);
}

/** Returns the call that a reload has just ended, but not one that the user left by closing the page. */
export function takeInterruptedCall(): InterruptedCall | undefined {
  const call = WindowStorage.getJSON<InterruptedCall>(getKey());
  if (!call) return undefined;
  WindowStorage.removeItem(getKey());
  const [navigation] = performance.getEntriesByType("navigation") as PerformanceNavigationTiming[];
  return navigation?.type === "reload" && Date.now() - call.endedAt < MAX_AGE_MS ? call : undefined;
}
