import type { Id } from "@/core/wire/common";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { RelationshipStore } from "@/stores/relationships/RelationshipStore";
import { UserStore } from "@/stores/users/UserStore";

/** Bots don't answer, and the platform refuses a call to a user whom the caller has blocked. */
export const canCall = (userId: Id): boolean =>
  userId !== UserStore.currentUserId && !UserStore.getUser(userId)?.bot && !RelationshipStore.isBlocked(userId);

export const canCallIn = (channel: ChannelRecord): boolean =>
  channel.isGroupDM() || (channel.isDM() && canCall(channel.getRecipientId() ?? ""));
