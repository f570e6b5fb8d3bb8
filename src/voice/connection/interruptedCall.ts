import { WindowStorage } from "@/core/storage/AppStorage";
import type { Id } from "@/core/wire/common";
import { UserStore } from "@/stores/users/UserStore";
import { VoiceConnectionStore } from "../state/VoiceConnectionStore";

const MAX_AGE_MS = 30_000;

export interface InterruptedCall {
  guildId: Id | null;
  channelId: Id;
  connectionId: string | null;
  endedAt: number;
}

const getKey = () => `InterruptedCall:${UserStore.currentUserId}`;

/** Called while the page is being left. */
export function keepInterruptedCall(): void {
  const { guildId, channelId, connectionId } = VoiceConnectionStore;
  if (!channelId) return;
  const call: InterruptedCall = { guildId, channelId, connectionId, endedAt: Date.now() };
  WindowStorage.setJSON(getKey(), call);
}

/** The call that a reload has just ended. Whoever closes a page means to leave, and isn't heard when it comes back. */
export function takeInterruptedCall(): InterruptedCall | undefined {
  const call = WindowStorage.getJSON<InterruptedCall>(getKey());
  if (!call) return undefined;
  WindowStorage.removeItem(getKey());
  const [navigation] = performance.getEntriesByType("navigation") as PerformanceNavigationTiming[];
  return navigation?.type === "reload" && Date.now() - call.endedAt < MAX_AGE_MS ? call : undefined;
}
