import { compareSnowflakes } from "@/core/api/snowflake";
import { RecordMap } from "@/core/util/RecordMap";
import type { Id } from "@/core/wire/common";

const MAX_KNOWN = 100;

/**
 * Each channel's newest message id. It is kept apart from the channel records,
 * so that a new message re-renders only what sorts by it.
 */
export const lastMessageIds = new (class LastMessageIds extends RecordMap<Id, Id | null> {
  /** The newest ids of each channel in which something has arrived, the last one last. */
  private readonly known = new Map<Id, (Id | null)[]>();

  /** What the platform says, or a loaded page. */
  override set(channelId: Id, messageId: Id | null): void {
    if (messageId !== this.get(channelId)) this.known.delete(channelId);
    super.set(channelId, messageId);
  }

  /** A message has arrived. After a lost connection it may be one that a page has brought before. */
  add(channelId: Id, messageId: Id): void {
    const last = this.get(channelId) ?? null;
    if (compareSnowflakes(messageId, last) <= 0) return;
    const known = this.known.get(channelId) ?? [last];
    known.push(messageId);
    if (known.length > MAX_KNOWN) known.shift();
    this.known.set(channelId, known);
    super.set(channelId, messageId);
  }

  /** Steps back to the newest message that is left, as far as this client can tell. Returns those that it knew of. */
  remove(channelId: Id, messageIds: readonly Id[]): Id[] {
    const known = this.known.get(channelId) ?? [];
    const left = known.filter((id) => !id || !messageIds.includes(id));
    if (left.length === known.length || left.length === 0) return [];
    this.known.set(channelId, left);
    super.set(channelId, left.at(-1) ?? null);
    return messageIds.filter((id) => known.includes(id));
  }

  override clear(): void {
    this.known.clear();
    super.clear();
  }
})();
