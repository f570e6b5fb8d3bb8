import { useState } from "react";
import type { Id } from "@/core/wire/common";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { RelationshipStore } from "@/stores/relationships/RelationshipStore";
import type { UserRecord } from "@/stores/users/UserRecord";
import { UserStore } from "@/stores/users/UserStore";

export interface InviteRecipient {
  /** The group's id, or the user's. */
  id: Id;
  /** For a group, its first member. */
  user: UserRecord;
  /** A friend may have no conversation yet. */
  channel?: ChannelRecord;
}

/** Returns friends with a DM, then groups, then the other friends. */
function getRecipients(): InviteRecipient[] {
  const friendIds = new Set(RelationshipStore.friends.map(({ id }) => id));
  const toRecipient = (userId: Id | undefined, channel?: ChannelRecord) => {
    const user = UserStore.getUser(userId);
    return user ? [{ id: channel?.isGroupDM() ? channel.id : user.id, user, channel }] : [];
  };
  const { dmChannels } = ChannelStore;
  const dms = dmChannels.filter((channel) => channel.isDM() && friendIds.delete(channel.getRecipientId() ?? ""));
  return [
    ...dms.flatMap((dm) => toRecipient(dm.getRecipientId(), dm)),
    ...dmChannels.flatMap((group) => (group.isGroupDM() ? toRecipient(group.recipientIds[0], group) : [])),
    ...[...friendIds].flatMap((id) => toRecipient(id)),
  ];
}

/** Returns friends and groups to send a link to. Keeps the first order, because sending reorders the conversations. */
export function useInviteRecipients(): InviteRecipient[] {
  const recipients = getRecipients();
  const [places] = useState(() => new Map(recipients.map(({ id }, index) => [id, index])));
  const placeOf = ({ id }: InviteRecipient) => places.get(id) ?? places.size;
  return recipients.sort((a, b) => placeOf(a) - placeOf(b));
}
