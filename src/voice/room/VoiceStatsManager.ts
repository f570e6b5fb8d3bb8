import type { Room } from "livekit-client";
import { action, observableRef, runInAction } from "mobx";
import { Logger } from "@/core/util/Logger";
import { type ByteCounters, computeStats, type MediaStats } from "./computeStats";

const log = new Logger("VoiceStatsManager");

const STATS_EVERY_MS = 1000;
const LATENCY_EVERY_MS = 2000;
const LATENCY_SAMPLES = 60;
const ESTIMATED_LATENCY: Partial<Record<string, number>> = { excellent: 30, good: 60, poor: 120 };

export interface LatencySample {
  timestamp: number;
  latency: number;
}

/** The duration is in seconds. */
export type VoiceStats = MediaStats & { participantCount: number; duration: number };

/** Measures a room's connection. It pauses while the room reconnects. */
export class VoiceStatsManager {
  /** Oldest first, in milliseconds. */
  @observableRef accessor latencyHistory: readonly LatencySample[] = [];
  @observableRef accessor voiceStats: VoiceStats = { ...computeStats([], new Map()), participantCount: 0, duration: 0 };
  /** When the room connected. */
  startedAt = Date.now();
  private readonly counters: ByteCounters = new Map();

  constructor(private readonly room: Room) {}

  get currentLatency(): number | null {
    return this.latencyHistory.at(-1)?.latency ?? null;
  }

  get averageLatency(): number | null {
    const { latencyHistory: samples } = this;
    return samples.length ? Math.round(samples.reduce((sum, { latency }) => sum + latency, 0) / samples.length) : null;
  }

  /** The latest latency or, until the first sample, an estimate from the connection's quality. */
  get displayLatency(): number | null {
    return this.currentLatency ?? ESTIMATED_LATENCY[this.room.localParticipant.connectionQuality] ?? null;
  }

  start(closed: AbortSignal): void {
    this.startedAt = Date.now();
    const every = (milliseconds: number, measure: () => void) => {
      const timer = setInterval(() => this.room.state === "connected" && measure(), milliseconds);
      closed.addEventListener("abort", () => clearInterval(timer));
    };
    every(STATS_EVERY_MS, () => this.poll().catch((error) => log.debug("Error collecting stats", error)));
    every(LATENCY_EVERY_MS, () => this.sampleLatency());
  }

  @action private sampleLatency(): void {
    const latency = Math.round(this.room.engine.client.rtt) || this.voiceStats.rtt;
    if (!latency) return;
    this.latencyHistory = [...this.latencyHistory, { timestamp: Date.now(), latency }].slice(-LATENCY_SAMPLES);
  }

  private async poll(): Promise<void> {
    const { pcManager, client } = this.room.engine;
    const reports = await Promise.all([pcManager?.publisher.getStats(), pcManager?.subscriber?.getStats()]);
    const stats = computeStats(
      reports.flatMap((report) => [...(report?.values() ?? [])]),
      this.counters,
    );
    runInAction(() => {
      this.voiceStats = {
        ...stats,
        rtt: stats.rtt || client.rtt,
        participantCount: this.room.remoteParticipants.size + 1,
        duration: Math.floor((Date.now() - this.startedAt) / 1000),
      };
    });
  }
}
