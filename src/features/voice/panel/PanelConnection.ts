import type { LatencySample } from "@/voice/room/VoiceStatsManager";

/** What the voice panel and its details show of a connection. Its fields may be observable getters. */
export interface PanelConnection {
  readonly status: "connecting" | "connected";
  readonly connectionId: string | null;
  readonly isMobile: boolean;
  readonly endpoint: string | null;
  readonly currentLatency: number | null;
  readonly averageLatency: number | null;
  readonly latencyHistory: readonly LatencySample[];
}
