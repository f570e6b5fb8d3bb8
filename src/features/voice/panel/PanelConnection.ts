import type { LatencySample } from "@/voice/room/VoiceStatsManager";

/** What the voice panel shows of a connection. Read the fields only in observer components, because they may change. */
export interface PanelConnection {
  readonly status: "connecting" | "connected";
  readonly connectionId: string | null;
  readonly isMobile: boolean;
  readonly endpoint: string | null;
  readonly currentLatency: number | null;
  readonly averageLatency: number | null;
  readonly latencyHistory: readonly LatencySample[];
}
