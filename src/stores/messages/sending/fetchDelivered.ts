import { MESSAGE_PAGE_SIZE } from "@/core/api/constants";
import { Endpoints } from "@/core/api/Endpoints";
import { sortBySnowflakeDesc } from "@/core/api/snowflake";
import { HttpClient } from "@/core/http/HttpClient";
import type { Id } from "@/core/wire/common";
import type { Message } from "@/core/wire/messages";
import { normalizeMessages } from "@/core/wire/normalize/messages";
import { MessageRecord } from "../MessageRecord";
import { UnsentStore } from "./UnsentStore";

/** Searches the history for a message whose send got no clear answer: not every server recognizes a repeated nonce. */
export const fetchDelivered = (channelId: Id, nonce: string, since: Id) =>
  searchHistory(channelId, since, (page) => UnsentStore.findDelivered(nonce, page));

/** Fetches the messages after `since` page by page, the oldest first, until `find` returns one of them. */
export async function searchHistory(
  channelId: Id,
  since: Id,
  find: (page: readonly MessageRecord[]) => MessageRecord | undefined,
): Promise<Message | undefined> {
  for (let after: Id | undefined = since; after; ) {
    const query = { after, limit: MESSAGE_PAGE_SIZE };
    const { body } = await HttpClient.get({ url: Endpoints.channelMessages(channelId), query });
    const page: Message[] = sortBySnowflakeDesc(normalizeMessages(body)).reverse();
    const found = find(page.map((message) => new MessageRecord(message)));
    if (found) return page.find(({ id }) => id === found.id);
    after = page.length < MESSAGE_PAGE_SIZE ? undefined : page.at(-1)?.id;
  }
  return undefined;
}
