import { findNearestMarker } from "@/uikit/inputs/nearestMarker";

export const BITRATE_PRESETS_KBPS = [8, 64, 96, 128];
export const DEFAULT_BITRATE_KBPS = 64;

export const toBitratePreset = (bitrate: number | null | undefined): number =>
  bitrate
    ? BITRATE_PRESETS_KBPS[findNearestMarker(BITRATE_PRESETS_KBPS, Math.round(bitrate / 1000))]!
    : DEFAULT_BITRATE_KBPS;

export const SLOWMODE_PRESETS = [0, 5, 10, 15, 30, 60, 120, 300, 600, 900, 1800, 3600, 7200, 21600];
