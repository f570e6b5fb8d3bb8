import { reaction } from "mobx";
import { Endpoints } from "@/core/api/Endpoints";
import { HttpClient } from "@/core/http/HttpClient";
import { Logger } from "@/core/util/Logger";
import type { Id } from "@/core/wire/common";
import { normalizeMessages } from "@/core/wire/normalize/messages";
import { ConnectionStore } from "@/gateway/ConnectionStore";
import { ReadStateStore } from "@/stores/readStates/ReadStateStore";
import { MOST_RECOUNTED, recountSoon } from "@/stores/readStates/readStateActions";
import { RelationshipType } from "@/stores/relationships/RelationshipRecord";
import { RelationshipStore } from "@/stores/relationships/RelationshipStore";

const log = new Logger("BlockedNews");

/** The session's stores are filled first, and its own requests go before. */
const DELAY = 1000;
/** The platform's limit for one request. */
const MOST_ASKED = 100;

/**
 * A new session calls a channel unread also where only blocked people have written, and so does one in which somebody
 * has just been blocked. Those are found and marked read.
 */
export function followBlockedNews(): () => void {
  return reaction(
    () => [ConnectionStore.sessionId, ...getBlocked().map(({ id }) => id)].join(),
    () => void findBlockedNews(),
    { delay: DELAY, fireImmediately: true },
  );
}

const getBlocked = () => RelationshipStore.getRelationships().filter(({ type }) => type === RelationshipType.BLOCKED);

async function findBlockedNews(): Promise<void> {
  if (getBlocked().length === 0) return;
  // Their mentions don't count, so where there is a number, somebody else has written.
  const isPlain = (id: Id) => ReadStateStore.hasUnread(id) && ReadStateStore.getMentionCount(id) === 0;
  const channels = ReadStateStore.getChannelIds().filter(isPlain).slice(0, MOST_ASKED);
  if (channels.length === 0) return;
  try {
    const { body } = await HttpClient.post<Record<Id, unknown> | null>(Endpoints.preloadMessages, { channels });
    const last = normalizeMessages(Object.values(body ?? {}).filter(Boolean));
    const theirs = last.filter(({ author }) => RelationshipStore.isBlocked(author.id));
    for (const { channel_id } of theirs.slice(0, MOST_RECOUNTED)) recountSoon(channel_id);
  } catch (error) {
    log.warn("Couldn't ask who wrote last:", error);
  }
}
