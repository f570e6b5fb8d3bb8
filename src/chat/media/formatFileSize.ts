import { formatNumber, formatTenths } from "@/core/util/formatNumber";

const UNITS = ["B", "KB", "MB", "GB"];

export function formatFileSize(bytes: number): string {
  let value = bytes;
  let unit = 0;
  while (value >= 1000 && unit < UNITS.length - 1) {
    value /= 1000;
    unit++;
  }
  return `${formatNumber(value, { maximumFractionDigits: 1, useGrouping: false })} ${UNITS[unit]}`;
}

/** Formats a size in units of 1024, for audio players and downloads. The cards of other files use units of 1000. */
export function formatBinarySize(bytes: number): string {
  if (bytes < 1024) return `${Math.round(bytes)} B`;
  const kilobytes = bytes / 1024;
  return kilobytes < 1024 ? `${formatTenths(kilobytes)} KB` : `${formatTenths(kilobytes / 1024)} MB`;
}
