import { t } from "@lingui/core/macro";
import { ME } from "@/core/api/constants";
import type { Id } from "@/core/wire/common";
import { resolveDisplayName } from "@/stores/users/resolveDisplayName";
import { UserStore } from "@/stores/users/UserStore";
import type { ChannelRecord } from "./ChannelRecord";

/** A group without a name is named after its other members, or "Unnamed Group" if it has more of them than this. */
const MAX_NAMES = 4;

export function getChannelDisplayName(channel: ChannelRecord): string {
  if (channel.isPersonalNotes()) return t`Personal Notes`;
  if (channel.isDM()) {
    const recipient = UserStore.getUser(channel.getRecipientId());
    // Not the nickname in the open guild: a user could take another user's name there.
    if (recipient) return resolveDisplayName(recipient, ME);
    return channel.getRecipientId() ? t`Unknown User` : t`Direct Message`;
  }
  if (channel.isGroupDM()) return channel.name?.trim() || nameByPeople(channel);
  return channel.name || t`Unknown Channel`;
}

function nameByPeople(group: ChannelRecord): string {
  const ownId = UserStore.currentUserId;
  const others = group.recipientIds.filter((id) => id !== ownId);
  const nameOf = (id: Id | null) =>
    UserStore.getUser(id) && (group.nicks[id as Id] || UserStore.getUser(id)?.displayName);
  if (others.length === 0) {
    const name = nameOf(ownId);
    return name ? t`${{ name }}'s Group` : t`Unnamed Group`;
  }
  if (others.length > MAX_NAMES) return t`Unnamed Group`;
  const names = others.toSorted((a, b) => b.localeCompare(a)).map(nameOf);
  return names.filter(Boolean).join(", ") || t`Unnamed Group`;
}
