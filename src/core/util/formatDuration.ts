/** "1:05", and from an hour on "1:02:05". */
export function formatDuration(seconds: number): string {
  const whole = Number.isFinite(seconds) ? Math.max(0, Math.floor(seconds)) : 0;
  const [hours, minutes] = [Math.floor(whole / 3600), Math.floor(whole / 60) % 60];
  const pad = (value: number) => String(value).padStart(2, "0");
  return `${hours ? `${hours}:${pad(minutes)}` : minutes}:${pad(whole % 60)}`;
}

/** "01:05", with hours and days in front when there are any, or when `leastParts` asks for them. */
export function formatCountdown(seconds: number, leastParts = 2): string {
  const parts = [seconds / 86_400, (seconds / 3600) % 24, (seconds / 60) % 60, seconds % 60].map(Math.floor);
  const first = parts.findIndex((part) => part > 0);
  return parts
    .slice(first < 0 ? -leastParts : Math.min(first, parts.length - leastParts))
    .map((part) => String(part).padStart(2, "0"))
    .join(":");
}
