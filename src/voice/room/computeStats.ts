/** The fields of WebRTC's statistics that `computeStats` reads. */
export interface StatsEntry {
  id: string;
  type: string;
  timestamp: number;
  kind?: string;
  state?: string;
  bytesSent?: number;
  bytesReceived?: number;
  packetsLost?: number;
  packetsReceived?: number;
  jitter?: number;
  currentRoundTripTime?: number;
}

/** Each stream's bytes at the previous poll. */
export type ByteCounters = Map<string, { bytes: number; timestamp: number }>;

export type MediaStats = ReturnType<typeof computeStats>;

const sum = (values: number[]) => values.reduce((total, value) => total + value, 0);
const mean = (values: number[]) => (values.length ? sum(values) / values.length : 0);

/** Returns bitrates in kbit/s, losses in percent and times in milliseconds. Updates the counters for the next poll. */
export function computeStats(entries: readonly StatsEntry[], counters: ByteCounters) {
  const before = new Map(counters);
  counters.clear();
  const streams = (type: string, kind: string) => entries.filter((entry) => entry.type === type && entry.kind === kind);

  function rateOf({ id, timestamp, bytesSent, bytesReceived }: StatsEntry): number {
    const bytes = bytesSent ?? bytesReceived ?? 0;
    counters.set(id, { bytes, timestamp });
    const last = before.get(id);
    return last && timestamp > last.timestamp
      ? Math.max(0, (8 * (bytes - last.bytes)) / (timestamp - last.timestamp))
      : 0;
  }
  const lossOf = ({ packetsLost = 0, packetsReceived = 0 }: StatsEntry) =>
    packetsLost > 0 ? packetsLost / (packetsLost + packetsReceived) : 0;
  const bitrate = (type: string, kind: string) => Math.round(sum(streams(type, kind).map(rateOf)));
  const loss = (kind: string) => Math.round(mean(streams("inbound-rtp", kind).map(lossOf)) * 1000) / 10;
  const pairs = entries.filter(({ type, state }) => type === "candidate-pair" && state === "succeeded");

  return {
    audioSendBitrate: bitrate("outbound-rtp", "audio"),
    videoSendBitrate: bitrate("outbound-rtp", "video"),
    audioRecvBitrate: bitrate("inbound-rtp", "audio"),
    videoRecvBitrate: bitrate("inbound-rtp", "video"),
    audioPacketLoss: loss("audio"),
    videoPacketLoss: loss("video"),
    rtt: Math.round(Math.max(0, ...pairs.map((pair) => (pair.currentRoundTripTime ?? 0) * 1000))),
    jitter: Math.round(mean(streams("inbound-rtp", "audio").map(({ jitter = 0 }) => jitter * 1000))),
  };
}
