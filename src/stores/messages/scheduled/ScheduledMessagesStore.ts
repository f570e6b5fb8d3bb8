import { Endpoints } from "@/core/api/Endpoints";
import { FetchedList } from "@/core/http/FetchedList";
import { HttpClient } from "@/core/http/HttpClient";
import type { Id } from "@/core/wire/common";
import type { ScheduledMessage } from "@/core/wire/messages";
import { listOf } from "@/core/wire/normalize/fields";
import { normalizeScheduledMessage } from "@/core/wire/normalize/scheduledMessages";

export async function fetchScheduledMessages(signal?: AbortSignal): Promise<ScheduledMessage[]> {
  const { body } = await HttpClient.get({ url: Endpoints.scheduledMessages, signal });
  return listOf(normalizeScheduledMessage)(body).sort(byTime);
}

/** The user's scheduled messages. They have no gateway events, so the list is fetched whenever it is shown. */
export const ScheduledMessagesStore = new (class ScheduledMessagesStore {
  readonly list = new FetchedList<ScheduledMessage>(({ signal }) => fetchScheduledMessages(signal));

  upsert(message: ScheduledMessage): void {
    this.list.update((items) => [...items.filter(({ id }) => id !== message.id), message].sort(byTime));
  }

  remove(messageId: Id): void {
    this.list.update((items) => items.filter(({ id }) => id !== messageId));
  }
})();

const byTime = (a: ScheduledMessage, b: ScheduledMessage) => Date.parse(a.scheduled_at) - Date.parse(b.scheduled_at);
