import { RecordMap } from "@/core/util/RecordMap";
import type { Id } from "@/core/wire/common";

/**
 * Each channel's newest message id. It is kept apart from the channel records,
 * so that a new message re-renders only what sorts by it.
 */
export const lastMessageIds = new RecordMap<Id, Id | null>();
