import { RecordMap } from "@/core/util/RecordMap";
import type { Id } from "@/core/wire/common";

/**
 * The id of each channel's newest message. It isn't part of the channel's record, so that a new message re-renders only
 * what depends on that id.
 */
export const lastMessageIds = new RecordMap<Id, Id | null>();
