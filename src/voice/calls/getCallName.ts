import { t } from "@lingui/core/macro";
import type { Id } from "@/core/wire/common";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { getChannelDisplayName } from "@/stores/channels/getChannelDisplayName";
import { UserStore } from "@/stores/users/UserStore";
import { CallStore } from "./CallStore";

/** Returns the name of the call's conversation or, if the user has closed it, of the call's other participants. */
export function getCallName(channelId: Id): string {
  const channel = ChannelStore.getChannel(channelId);
  if (channel) return getChannelDisplayName(channel);
  const others = CallStore.getParticipants(channelId).filter((id) => id !== UserStore.currentUserId);
  return others.flatMap((id) => UserStore.getUser(id)?.displayName ?? []).join(", ") || t`Call`;
}
