import type { ScheduledMessage, ScheduledPayload } from "../messages";
import { count, id, listOf, nullable, optional, shape, string, text, time, withDefault } from "./fields";

const normalizePayload = shape<ScheduledPayload>({
  content: text,
  flags: count,
  attachments: listOf(
    shape<ScheduledPayload["attachments"][number]>({
      id: string,
      filename: text,
      title: nullable(string),
      description: nullable(string),
      flags: count,
    }),
  ),
});

export const normalizeScheduledMessage = shape<ScheduledMessage>({
  id,
  channel_id: id,
  scheduled_at: time,
  scheduled_local_at: text,
  timezone: text,
  payload: (raw) => normalizePayload(raw ?? {}),
  status: withDefault(string, "pending"),
  status_reason: optional(string),
  created_at: text,
  invalidated_at: optional(time),
});
