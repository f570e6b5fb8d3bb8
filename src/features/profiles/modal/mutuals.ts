import { t } from "@lingui/core/macro";
import type { Id } from "@/core/wire/common";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import type { UserProfileRecord } from "@/stores/users/UserProfileRecord";
import type { UserRecord } from "@/stores/users/UserRecord";

export type MutualView = "mutual_friends" | "mutual_communities" | "mutual_groups";

export interface MutualChoice {
  key: MutualView;
  label: string;
}

export const getMutualGroups = (userId: Id) =>
  ChannelStore.dmChannels.filter((channel) => channel.isGroupDM() && channel.recipientIds.includes(userId));

/** Returns the lists that the mutual tab offers. Bots have no mutual friends. */
export function getMutualChoices(user: UserRecord, profile: UserProfileRecord): MutualChoice[] {
  const friends = {
    key: "mutual_friends" as const,
    label: t`Mutual Friends (${{ count: profile.mutualFriends?.length ?? 0 }})`,
  };
  return [
    ...(user.bot ? [] : [friends]),
    { key: "mutual_communities", label: t`Mutual Communities (${{ count: profile.mutualGuilds?.length ?? 0 }})` },
    { key: "mutual_groups", label: t`Mutual Groups (${{ count: getMutualGroups(user.id).length }})` },
  ];
}
