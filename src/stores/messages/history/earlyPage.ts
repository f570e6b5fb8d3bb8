import { MESSAGE_PAGE_SIZE } from "@/core/api/constants";
import { Endpoints } from "@/core/api/Endpoints";
import { HttpClient } from "@/core/http/HttpClient";
import { Logger } from "@/core/util/Logger";
import type { Id } from "@/core/wire/common";
import { SessionManager } from "@/gateway/SessionManager";

/** An older page may show too many messages that have been deleted since. */
const MAX_AGE_MS = 10_000;

let early: { channelId: Id; token: string | null; askedAt: number; body?: unknown } | undefined;

/** Asks for a channel's newest messages while the gateway is still connecting. */
export async function requestEarlyPage(channelId: Id): Promise<void> {
  const request: typeof early = { channelId, token: SessionManager.token, askedAt: Date.now() };
  early = request;
  try {
    const query = { limit: MESSAGE_PAGE_SIZE };
    request.body = (await HttpClient.get({ url: Endpoints.channelMessages(channelId), query })).body;
  } catch (error) {
    new Logger("EarlyPage").debug("Left to the regular request", error);
  }
}

/** Returns the early page once, if it has arrived, is recent and was requested by the current account. */
export function takeEarlyPage(): { channelId: Id; body?: unknown } | undefined {
  const page = early;
  early = undefined;
  return page?.body && page.token === SessionManager.token && Date.now() - page.askedAt < MAX_AGE_MS ? page : undefined;
}
