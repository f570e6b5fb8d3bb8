import type { ScheduledMessage } from "../../src/core/wire/messages.ts";
import { demandCanSend } from "../guilds/rules.ts";
import { badField, notFound, Refusal } from "../http/refusal.ts";
import type { Body } from "../http/request.ts";
import { isoTime } from "../ids.ts";
import { type Account, type Scheduled, type StoredChannel, state } from "../state.ts";
import { sendMessage } from "./messages.ts";

const MINUTE = 60_000;
const MONTH = 30 * 24 * 60 * MINUTE;

/** The wall-clock time in a time zone, expressed as a UTC timestamp. */
function wallClock(at: number, timeZone: string): number {
  const shown = new Date(at).toLocaleString("sv-SE", { timeZone });
  return Date.parse(`${shown.replace(" ", "T")}Z`);
}

/** The moment at which a clock in a time zone shows a time like "2025-03-01T09:30". */
export function momentIn({
  scheduled_local_at,
  timezone,
}: Body): Pick<ScheduledMessage, "scheduled_at" | "scheduled_local_at" | "timezone"> {
  const local = String(scheduled_local_at);
  const requested = Date.parse(`${local}Z`);
  const zone = String(timezone);
  let at: number;
  try {
    at = requested - (wallClock(requested, zone) - requested);
    at = requested - (wallClock(at, zone) - at); // the clocks may change in between
  } catch {
    throw badField("timezone", "This time zone doesn't exist.");
  }
  const ahead = at - Date.now();
  if (!(ahead > -MINUTE && ahead < MONTH))
    throw badField("scheduled_local_at", "Choose a time from a minute to 30 days ahead.");
  return { scheduled_at: isoTime(at), scheduled_local_at: local, timezone: zone };
}

export function schedule(account: Account, channel: StoredChannel, scheduled: Scheduled): void {
  clearTimeout(scheduled.timer);
  state.scheduled.set(scheduled.view.id, scheduled);
  const wait = Math.max(Date.parse(scheduled.view.scheduled_at) - Date.now(), 0);
  // A timer can't last longer than 24 days, so a longer wait is split.
  scheduled.timer = setTimeout(
    () => {
      if (Date.parse(scheduled.view.scheduled_at) > Date.now()) schedule(account, channel, scheduled);
      else deliver(account, channel, scheduled);
    },
    Math.min(wait, MONTH / 2),
  ).unref();
}

function deliver(account: Account, channel: StoredChannel, { view, input }: Scheduled): void {
  try {
    if (!state.channels.has(channel.record.id)) throw notFound("The channel");
    demandCanSend(account, channel);
  } catch (error) {
    if (!(error instanceof Refusal)) throw error;
    Object.assign(view, { status: "invalid", status_reason: error.message, invalidated_at: isoTime() });
    return;
  }
  state.scheduled.delete(view.id);
  sendMessage(channel, account.user.id, input);
}
