import { formatTenths } from "@/core/util/formatNumber";

const GRADES = ["green", "yellow", "orange"] as const;
/** A value below one of these limits has the grade with the same index. */
const LIMITS = { loss: [1, 3, 5], latency: [50, 100, 150] };

export const gradeStat = (measure: keyof typeof LIMITS, value: number) =>
  GRADES[LIMITS[measure].findIndex((limit) => value < limit)] ?? "red";

export const formatBitrate = (kbps: number): string =>
  kbps >= 1000 ? `${formatTenths(kbps / 1000)} Mbps` : `${kbps} kbps`;
