import { Endpoints } from "@/core/api/Endpoints";
import { HttpClient } from "@/core/http/HttpClient";
import { isAbortError } from "@/core/http/httpTransport";
import { Logger } from "@/core/util/Logger";
import type { Id } from "@/core/wire/common";
import { normalizeMessages } from "@/core/wire/normalize/messages";
import { receiveCopies } from "./MessageCopies";
import { RecentMentionsStore } from "./RecentMentionsStore";

const log = new Logger("Mentions");
const PAGE_SIZE = 25;

/** Loads the newest mentions, or the next page if there is one. */
export async function fetchRecentMentions(): Promise<void> {
  const { filters, fetched, hasMore, isLoadingMore, oldestId } = RecentMentionsStore;
  if (isLoadingMore || (fetched && !hasMore)) return;
  RecentMentionsStore.handleFetchPending();
  const query = {
    everyone: filters.includeEveryone,
    roles: filters.includeRoles,
    guilds: filters.includeGuilds,
    limit: PAGE_SIZE,
    before: fetched ? oldestId : undefined,
  };
  const isWanted = () => filters === RecentMentionsStore.filters;
  try {
    await receiveCopies(HttpClient.get({ url: Endpoints.mentions, query }), ({ body }) => {
      if (isWanted()) RecentMentionsStore.handleFetchSuccess(normalizeMessages(body), PAGE_SIZE);
    });
  } catch (error) {
    if (isAbortError(error)) return;
    log.error("Failed to fetch recent mentions:", error);
    if (isWanted()) RecentMentionsStore.handleFetchError();
    throw error;
  }
  // The filters were changed or the list was reset meanwhile, so the answer was ignored.
  if (!RecentMentionsStore.fetched && !isWanted()) await fetchRecentMentions();
}

export async function removeRecentMention(messageId: Id): Promise<void> {
  RecentMentionsStore.remove(messageId);
  try {
    await HttpClient.delete(Endpoints.mention(messageId));
  } catch (error) {
    if (isAbortError(error)) return;
    log.error(`Failed to remove message ${messageId} from recent mentions:`, error);
    RecentMentionsStore.restore(messageId);
    throw error;
  }
}
