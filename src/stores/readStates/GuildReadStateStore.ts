import { action, observable, reaction } from "mobx";
import { ME } from "@/core/constants";
import type { GatewayEvents, Id } from "@/core/wire";
import { AuthenticationStore } from "@/gateway/AuthenticationStore";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { lastMessageIds } from "@/stores/channels/lastMessageIds";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { UserGuildSettingsStore } from "@/stores/notifications/UserGuildSettingsStore";
import { ReadStateStore } from "./ReadStateStore";

/** What one channel adds to the sum of its community. */
interface Share {
  readonly place: Id;
  readonly unread: 0 | 1;
  readonly mentions: number;
}

interface Sum {
  /** Channels with unread messages. */
  readonly unread: number;
  readonly mentions: number;
}

const NOTHING: Sum = { unread: 0, mentions: 0 };

/**
 * The unread marks and mentions of each community, and of the private channels under "@me". Each channel's share is
 * remembered, so that a message costs one channel's look and not its whole community's.
 */
export const GuildReadStateStore = new (class GuildReadStateStore {
  private readonly sums = observable.map<Id, Sum>([], { deep: false });
  private readonly shares = new Map<Id, Share>();
  private readonly changed = new Set<Id>();
  @observable private accessor changes = 0;

  constructor() {
    const noteChange = (channelId: Id) => {
      if (this.changed.size === 0) this.changes++;
      this.changed.add(channelId);
    };
    ReadStateStore.states.follow(noteChange);
    lastMessageIds.follow(noteChange);
    reaction(
      () => this.changes,
      () => this.updateChannels(this.changed),
    );
    reaction(
      () => UserGuildSettingsStore.getGuildIds().map((id) => UserGuildSettingsStore.getSettings(id)),
      (settings, former) => {
        for (const { guild_id } of settings.filter((one) => !former.includes(one))) this.updatePlace(guild_id);
      },
    );
  }

  hasUnread(guildId: Id): boolean {
    return (this.sums.get(guildId) ?? NOTHING).unread > 0;
  }

  get hasAnyUnread(): boolean {
    return [...this.sums].some(([place, { unread }]) => place !== ME && unread > 0);
  }

  getMentionCount(guildId: Id | null): number {
    return (this.sums.get(guildId ?? ME) ?? NOTHING).mentions;
  }

  getTotalMentionCount(excludePrivate = false): number {
    return [...this.sums].reduce(
      (total, [place, { mentions }]) => (excludePrivate && place === ME ? total : total + mentions),
      0,
    );
  }

  // ---- events, beside the read states themselves

  @action handleConnectionOpen(): void {
    this.reset();
    for (const place of [ME, ...GuildStore.getGuildIds()]) this.updatePlace(place);
  }

  /** Who may read what there has changed, or whom it may disturb. */
  @action updatePlace(place: Id): void {
    const known = [...this.shares].filter(([, share]) => share.place === place).map(([channelId]) => channelId);
    this.updateChannels([...known, ...ChannelStore.getGuildChannels(place).map(({ id }) => id)]);
  }

  handleGuildDelete({ id }: GatewayEvents["GUILD_DELETE"]): void {
    this.updatePlace(id);
  }

  handleGuildMemberUpdate({ guild_id, user }: GatewayEvents["GUILD_MEMBER_UPDATE"]): void {
    if (user.id === AuthenticationStore.currentUserId) this.updatePlace(guild_id);
  }

  handleChannelUpdate({ id }: { id: Id }): void {
    this.updateChannels([id]);
  }

  handleChannelUpdateBulk({ channels }: GatewayEvents["CHANNEL_UPDATE_BULK"]): void {
    this.updateChannels(channels.map(({ id }) => id));
  }

  @action reset(): void {
    this.changed.clear();
    this.shares.clear();
    this.sums.clear();
  }

  @action private updateChannels(channelIds: Iterable<Id>): void {
    for (const channelId of new Set(channelIds)) {
      this.changed.delete(channelId);
      const before = this.shares.get(channelId);
      const after = getShare(channelId);
      if (before) this.add(before, -1);
      if (after) {
        this.add(after, 1);
        this.shares.set(channelId, after);
      } else this.shares.delete(channelId);
    }
  }

  private add({ place, unread, mentions }: Share, factor: 1 | -1): void {
    const sum = this.sums.get(place) ?? NOTHING;
    this.sums.set(place, { unread: sum.unread + unread * factor, mentions: sum.mentions + mentions * factor });
  }
})();

/** Muted channels, and the text beside a voice channel, only count for the mentions in them. */
function getShare(channelId: Id): Share | undefined {
  const channel = ChannelStore.getChannel(channelId);
  if (!channel) return undefined;
  const mentions = ReadStateStore.getMentionCount(channelId);
  const unread = ReadStateStore.hasUnread(channelId) && (mentions > 0 || !isQuiet(channel)) ? 1 : 0;
  return unread || mentions ? { place: channel.guildId ?? ME, unread, mentions } : undefined;
}

const isQuiet = (channel: ChannelRecord) =>
  channel.isGuildVoice() || UserGuildSettingsStore.isGuildOrCategoryOrChannelMuted(channel.guildId ?? null, channel.id);
