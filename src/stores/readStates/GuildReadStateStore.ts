import { action, reaction } from "mobx";
import { ME } from "@/core/api/constants";
import { RecordMap } from "@/core/util/RecordMap";
import type { Id } from "@/core/wire/common";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { isMutedAnywhere } from "@/stores/notifications/notificationRules";
import { UserGuildSettingsStore } from "@/stores/notifications/UserGuildSettingsStore";
import { ReadStateStore } from "./ReadStateStore";

/** One channel's contribution to its guild's totals. */
interface Share {
  /** The guild's id, or "@me" for a private channel. */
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
 * The unread marks and mentions of each guild, and of the private channels under "@me". Each channel's share is cached,
 * so that a message recomputes one channel and not its whole guild.
 */
export const GuildReadStateStore = new (class GuildReadStateStore {
  private readonly sums = new RecordMap<Id, Sum>();
  private readonly shares = new Map<Id, Share>();

  constructor() {
    const update = (channelId: Id) => this.updateChannel(channelId);
    ReadStateStore.marks.follow(update);
    ChannelStore.follow(update);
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
    return [...this.sums.keys()].some((place) => place !== ME && this.hasUnread(place));
  }

  getMentionCount(guildId: Id | null): number {
    return (this.sums.get(guildId ?? ME) ?? NOTHING).mentions;
  }

  getTotalMentionCount(excludePrivate = false): number {
    return [...this.sums.keys()].reduce(
      (total, place) => (excludePrivate && place === ME ? total : total + this.getMentionCount(place)),
      0,
    );
  }

  @action reset(): void {
    this.shares.clear();
    this.sums.clear();
  }

  @action private updatePlace(place: Id): void {
    for (const { id } of ChannelStore.getGuildChannels(place)) this.updateChannel(id);
  }

  private updateChannel(channelId: Id): void {
    const before = this.shares.get(channelId);
    const after = getShare(channelId);
    if (after) this.shares.set(channelId, after);
    else this.shares.delete(channelId);

    const place = (before ?? after)?.place;
    const unread = (after?.unread ?? 0) - (before?.unread ?? 0);
    const mentions = (after?.mentions ?? 0) - (before?.mentions ?? 0);
    if (!place || (!unread && !mentions)) return;
    const sum = this.sums.get(place) ?? NOTHING;
    this.sums.set(place, { unread: sum.unread + unread, mentions: sum.mentions + mentions });
  }
})();

/** Muted channels and voice channel chats contribute only their mentions. */
function getShare(channelId: Id): Share | undefined {
  const channel = ChannelStore.getChannel(channelId);
  const mentions = ReadStateStore.getMentionCount(channelId);
  if (!channel || !ReadStateStore.hasUnread(channelId)) return undefined;
  const unread = mentions > 0 || !(channel.isGuildVoice() || isMutedAnywhere(channel)) ? 1 : 0;
  return unread || mentions ? { place: channel.guildId ?? ME, unread, mentions } : undefined;
}
