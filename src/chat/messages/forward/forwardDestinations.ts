import { t } from "@lingui/core/macro";
import { getNameOrder } from "@/core/i18n/nameOrder";
import { containsText } from "@/core/util/search";
import type { Id } from "@/core/wire/common";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { getChannelDisplayName } from "@/stores/channels/getChannelDisplayName";
import { getWritingBarrier } from "@/stores/channels/getWritingBarrier";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { UserStore } from "@/stores/users/UserStore";

export interface ForwardDestination {
  channel: ChannelRecord;
  label: string;
  /** The second line: a channel's category and community, a user's tag, or a group's members. */
  place: string;
  searchTexts: readonly (string | null | undefined)[];
}

function describe(channel: ChannelRecord): ForwardDestination {
  const label = getChannelDisplayName(channel);
  const guildName = GuildStore.getGuild(channel.guildId)?.name;
  const tag = UserStore.getUser(channel.getRecipientId())?.tag;
  const people = channel.recipientIds.flatMap((id) => UserStore.getUser(id)?.displayName ?? []);
  const category = channel.isGuildText() && (ChannelStore.getChannel(channel.parentId)?.name || t`No Category`);
  return {
    channel,
    label,
    // The members tell groups without a name apart: all large ones are called "Unnamed Group".
    place: [tag, channel.isGroupDM() && people.join(", "), category, guildName].filter(Boolean).join(" • "),
    searchTexts: [label, guildName],
  };
}

/** Returns every channel in which the user may write: recent ones first, the others by name, the message's own last. */
export function getForwardDestinations(sourceId: Id, recentIds: readonly Id[]): ForwardDestination[] {
  const compare = getNameOrder();
  const rank = ({ channel: { id } }: ForwardDestination) => {
    if (id === sourceId) return recentIds.length + 1;
    return recentIds.includes(id) ? recentIds.indexOf(id) : recentIds.length;
  };
  return ChannelStore.allChannels
    .filter((channel) => !getWritingBarrier(channel))
    .map(describe)
    .sort((a, b) => rank(a) - rank(b) || compare(a.label, b.label));
}

export const filterDestinations = (destinations: readonly ForwardDestination[], query: string) =>
  destinations.filter(({ searchTexts }) => containsText(query, ...searchTexts));
