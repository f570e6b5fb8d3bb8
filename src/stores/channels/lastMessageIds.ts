import { RecordMap } from "@/core/util/RecordMap";
import type { Id } from "@/core/wire/common";

/**
 * Each channel's newest message. It changes with every message, so it stands apart from the channels' records:
 * who shows a channel needn't draw it anew, only who sorts by it.
 */
export const lastMessageIds = new RecordMap<Id, Id | null>();
