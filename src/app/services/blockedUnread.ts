import { reaction } from "mobx";
import { RelationshipType } from "@/core/api/constants";
import { Endpoints } from "@/core/api/Endpoints";
import { HttpClient } from "@/core/http/HttpClient";
import { Logger } from "@/core/util/Logger";
import type { Id } from "@/core/wire/common";
import { normalizeMessages } from "@/core/wire/normalize/messages";
import { ConnectionStore } from "@/gateway/ConnectionStore";
import { ReadStateStore } from "@/stores/readStates/ReadStateStore";
import { MAX_RECOUNTED, recountSoon } from "@/stores/readStates/readStateActions";
import { RelationshipStore } from "@/stores/relationships/RelationshipStore";

const log = new Logger("BlockedNews");

/** Gives a new session time to fill the stores and to send its more important requests first. */
const DELAY = 1000;
/** The most channels that one request may name. */
const MAX_REQUESTED = 100;

/**
 * Finds the channels that are unread only because of blocked users, and marks them as read. In a new session, the
 * platform counts the messages of blocked users, and a user may also be blocked after writing.
 */
export function clearBlockedUnread(): () => void {
  return reaction(
    () => [ConnectionStore.sessionId, ...getBlocked().map(({ id }) => id)].join(),
    () => void findBlockedUnread(),
    { delay: DELAY, fireImmediately: true },
  );
}

const getBlocked = () => RelationshipStore.getRelationships().filter(({ type }) => type === RelationshipType.BLOCKED);

async function findBlockedUnread(): Promise<void> {
  if (getBlocked().length === 0) return;
  // Mentions by blocked users don't count, so where there are mentions, another user has written.
  const isPlain = (id: Id) => ReadStateStore.hasUnread(id) && ReadStateStore.getMentionCount(id) === 0;
  const channels = ReadStateStore.getChannelIds().filter(isPlain).slice(0, MAX_REQUESTED);
  if (channels.length === 0) return;
  try {
    const { body } = await HttpClient.post<Record<Id, unknown> | null>(Endpoints.preloadMessages, { channels });
    const last = normalizeMessages(Object.values(body ?? {}).filter(Boolean));
    const theirs = last.filter(({ author }) => RelationshipStore.isBlocked(author.id));
    for (const { channel_id } of theirs.slice(0, MAX_RECOUNTED)) recountSoon(channel_id);
  } catch (error) {
    log.warn("Couldn't ask who wrote last:", error);
  }
}
