import { formatDate } from "@/core/util/DateUtils";
import type { ScheduledMessage } from "@/core/wire/messages";
import type { ScheduleTime } from "@/stores/messages/scheduled/scheduledMessageActions";

/** An instant as the value of a local date-and-time field: "2026-01-05T09:30". */
export function toDateTimeLocalValue(time: number, timeZone: string): string {
  return new Date(time).toLocaleString("sv-SE", { timeZone }).replace(" ", "T").slice(0, 16);
}

export const formatScheduledLocalTime = ({ scheduled_local_at, timezone }: ScheduleTime): string =>
  `${scheduled_local_at.replace("T", " ")} (${timezone})`;

/** The time as the clocks of its own zone will show it, with that zone's name. */
export function formatScheduledTime(message: ScheduledMessage): string {
  const { scheduled_at, timezone } = message;
  try {
    const time = formatDate(scheduled_at, {
      year: "numeric",
      month: "short",
      day: "numeric",
      hour: "numeric",
      minute: "numeric",
      timeZone: timezone,
    });
    return `${time} (${timezone})`;
  } catch {
    // A zone that this browser doesn't know.
    return formatScheduledLocalTime(message);
  }
}
