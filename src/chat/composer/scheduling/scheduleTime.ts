import { formatDate } from "@/core/util/DateUtils";
import type { ScheduledMessage } from "@/core/wire/messages";
import type { ScheduleTime } from "@/stores/messages/scheduled/scheduledMessageActions";

/** Returns a time as the value of a `datetime-local` field, for example "2026-01-05T09:30". */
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

/** Formats a time that the user has just chosen. It is parsed and formatted as UTC, so that it isn't converted. */
export const formatScheduledLocalTime = (time: ScheduleTime): string =>
  describeTime(`${time.scheduled_local_at}Z`, time, "UTC");

/** Formats the time in the zone that the user chose for it, with the zone's name. */
export function formatScheduledTime(message: ScheduledMessage): string {
  try {
    return describeTime(message.scheduled_at, message);
  } catch {
    // This browser doesn't know the message's time zone.
    return formatScheduledLocalTime(message);
  }
}
