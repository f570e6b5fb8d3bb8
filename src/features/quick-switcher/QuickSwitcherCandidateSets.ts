import { computed, untracked } from "mobx";
import type { Id } from "@/core/wire/common";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { FavoritesStore } from "@/stores/favorites/FavoritesStore";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { GuildMemberStore } from "@/stores/members/GuildMemberStore";
import { RelationshipStore } from "@/stores/relationships/RelationshipStore";
import { UserStore } from "@/stores/users/UserStore";
import type { SettingsTab } from "@/uikit/settings/SettingsTab";
import {
  getFavoritesCandidate,
  getHomeCandidate,
  toChannelCandidate,
  toGuildCandidate,
  toSettingsCandidates,
  toUserCandidate,
} from "./candidates";
import type { QuickSwitcherCandidate } from "./QuickSwitcherResult";

/** How many users without a friendship or conversation are searched on each key press. */
const MAX_UNRELATED_USERS = 1000;

/** Everything that the quick switcher can find, by kind. An observed list is rebuilt only after a change. */
export class QuickSwitcherCandidateSets {
  constructor(private readonly settingsTabs: readonly SettingsTab[]) {}

  /** Whether `UserStore` has more users than are listed here. The member search finds the others. */
  get hasUnlistedUsers(): boolean {
    return UserStore.usersList.length > MAX_UNRELATED_USERS;
  }

  /** Returns the listed users and those in `foundIds`, who may match by a nickname in any community. */
  getUsers(foundIds: readonly Id[]): QuickSwitcherCandidate[] {
    const users = new Map(this.usersById);
    const guildIds = GuildStore.getGuildIds();
    for (const user of foundIds.flatMap((id) => UserStore.getUser(id) ?? [])) {
      const candidate = users.get(user.id) ?? toUserCandidate(user);
      const nicks = guildIds.map((guildId) => GuildMemberStore.getMember(guildId, user.id)?.nick);
      users.set(user.id, { ...candidate, searchValues: [...candidate.searchValues, ...nicks] });
    }
    return [...users.values()];
  }

  getChannels(type: "group_dm" | "text_channel" | "voice_channel"): readonly QuickSwitcherCandidate[] {
    return this.channelsByType[type] ?? [];
  }

  @computed get guilds(): readonly QuickSwitcherCandidate[] {
    const favorites = FavoritesStore.hasAnyFavorites ? [getFavoritesCandidate()] : [];
    return [...GuildStore.getGuilds().map(toGuildCandidate), getHomeCandidate(), ...favorites];
  }

  @computed get settings(): readonly QuickSwitcherCandidate[] {
    return this.settingsTabs.filter(({ isShown }) => isShown?.() ?? true).flatMap(toSettingsCandidates);
  }

  @computed private get channelsByType() {
    const candidates = ChannelStore.allChannels.flatMap((channel) => toChannelCandidate(channel) ?? []);
    return Object.groupBy(candidates, ({ type }) => type);
  }

  @computed private get usersById(): ReadonlyMap<Id, QuickSwitcherCandidate> {
    // If there are two conversations with a user, the more recent one comes last and replaces the other in the map.
    const conversations = this.channelsByType.user ?? [];
    const byWeight = untracked(() => conversations.toSorted((a, b) => a.getSortWeight!() - b.getSortWeight!()));
    const users = new Map(byWeight.map((candidate) => [candidate.id, candidate]));
    for (const user of [...RelationshipStore.friends, ...UserStore.usersList.slice(-MAX_UNRELATED_USERS)]) {
      if (!users.has(user.id)) users.set(user.id, toUserCandidate(user));
    }
    return users;
  }
}
