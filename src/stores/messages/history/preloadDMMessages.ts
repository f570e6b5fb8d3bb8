import { Endpoints } from "@/core/api/Endpoints";
import { HttpClient } from "@/core/http/HttpClient";
import { loggedRequests } from "@/core/http/loggedRequests";
import type { Id } from "@/core/wire/common";
import { normalizeMessages } from "@/core/wire/normalize/messages";
import { MessageStore } from "../MessageStore";

const request = loggedRequests("User");

/** Fetches the last message of each conversation, for the previews. Without them the list is merely plainer. */
export async function preloadDMMessages(channels: readonly Id[]): Promise<void> {
  const answer = HttpClient.post<Record<Id, unknown> | null>(Endpoints.preloadMessages, { channels });
  const body = await request("preload DM messages", answer).catch(() => null);
  const messages = normalizeMessages(Object.values(body ?? {}).filter(Boolean));
  MessageStore.handleMessagePreload({ messages: Object.fromEntries(messages.map((one) => [one.channel_id, one])) });
}
