import { formatDate } from "@/core/util/DateUtils";
import type { ScheduledMessage } from "@/core/wire/messages";
import type { ScheduleTime } from "@/stores/messages/scheduled/scheduledMessageActions";

/** An instant as the value of a local date-and-time field: "2026-01-05T09:30". */
export function toDateTimeLocalValue(time: number, timeZone: string): string {
  return new Date(time).toLocaleString("sv-SE", { timeZone }).replace(" ", "T").slice(0, 16);
}

const describeTime = (time: string, { timezone }: ScheduleTime, timeZone = timezone): string =>
  `${formatDate(time, {
    year: "numeric",
    month: "short",
    day: "numeric",
    hour: "numeric",
    minute: "numeric",
    timeZone,
  })} (${timezone})`;

/** A time that was just chosen. Read and written as UTC, it stays what the user has entered. */
export const formatScheduledLocalTime = (time: ScheduleTime): string =>
  describeTime(`${time.scheduled_local_at}Z`, time, "UTC");

/** The time as the clocks of its own zone will show it, with that zone's name. */
export function formatScheduledTime(message: ScheduledMessage): string {
  try {
    return describeTime(message.scheduled_at, message);
  } catch {
    // A zone that this browser doesn't know.
    return formatScheduledLocalTime(message);
  }
}
