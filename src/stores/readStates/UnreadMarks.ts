import { action, observable, reaction } from "mobx";
import { Permissions } from "@/core/api/Permissions";
import { compareSnowflakes, snowflakeToTimestamp, timestampToSnowflake } from "@/core/api/snowflake";
import { RecordMap } from "@/core/util/RecordMap";
import { serverNow } from "@/core/util/serverClock";
import type { Id } from "@/core/wire/common";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { lastMessageIds } from "@/stores/channels/lastMessageIds";
import type { GuildRecord } from "@/stores/guilds/GuildRecord";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { PermissionStore } from "@/stores/permissions/PermissionStore";

const DAY = 86_400_000;

/** The read state from which a channel's unread mark is computed. */
export interface ReadProgress {
  /** Null until the user has read anything in the channel. */
  readonly ackMessageId: Id | null;
  readonly unreadCount: number;
  readonly mentionCount: number;
}

/** What channel lists show. */
interface Mark {
  /** Always true if there are mentions. */
  readonly hasUnread: boolean;
  readonly mentionCount: number;
}

const NO_MARK: Mark = { hasUnread: false, mentionCount: 0 };

/** Each channel's unread mark, cached and updated only on changes, since most messages don't affect the lists. */
export class UnreadMarks {
  private readonly marks = new RecordMap<Id, Mark>();
  private readonly changed: Id[] = [];
  @observable private accessor changes = 0;

  constructor(private readonly states: Pick<RecordMap<Id, ReadProgress>, "get" | "follow">) {
    for (const source of [states, lastMessageIds, ChannelStore, PermissionStore]) {
      source.follow((channelId) => {
        if (this.changed.length === 0) this.changes++;
        if (this.changed.at(-1) !== channelId) this.changed.push(channelId);
      });
    }
    reaction(
      () => this.changes,
      () => this.update(),
    );
  }

  get(channelId: Id): Mark {
    return this.marks.get(channelId) ?? NO_MARK;
  }

  /** Calls the listener for each channel whose mark changes. */
  follow(listener: (channelId: Id) => void): void {
    this.marks.follow(listener);
  }

  /** Returns the id up to which the channel is read. Newer messages are unread. */
  getAckId(channelId: Id): Id {
    return this.states.get(channelId)?.ackMessageId ?? getJoinId(ChannelStore.getChannel(channelId)) ?? channelId;
  }

  /** Whether the channel is unread, even within the action that changes this. `get` changes only after the action. */
  isUnread(channelId: Id): boolean {
    if (compareSnowflakes(lastMessageIds.get(channelId), this.getAckId(channelId)) <= 0) return false;
    // A voice channel's chat is unread only for messages received in this session.
    const isVoice = ChannelStore.getChannel(channelId)?.isGuildVoice();
    return this.canBeUnread(channelId) && (!isVoice || Boolean(this.states.get(channelId)?.unreadCount));
  }

  /** A guild channel without messages for a week is never unread, unless it was read recently or has mentions. */
  canBeUnread(channelId: Id): boolean {
    const channel = ChannelStore.getChannel(channelId);
    return (
      isReadable(channel) &&
      (hasRecentMessage(channel) ||
        isYounger(this.getAckId(channelId), 3 * DAY) ||
        Boolean(this.states.get(channelId)?.mentionCount))
    );
  }

  /** Updates the marks at once. Otherwise they are updated after each action. */
  @action update(): void {
    for (const channelId of new Set(this.changed.splice(0))) {
      const count = this.states.get(channelId)?.mentionCount ?? 0;
      const channel = ChannelStore.getChannel(channelId);
      const mentionCount = count && isReadable(channel) && hasRecentMessage(channel) ? count : 0;
      const hasUnread = mentionCount > 0 || this.isUnread(channelId);
      const before = this.get(channelId);
      if (!hasUnread) this.marks.delete(channelId);
      else if (before.hasUnread !== hasUnread || before.mentionCount !== mentionCount)
        this.marks.set(channelId, { hasUnread, mentionCount });
    }
  }
}

const READ_HISTORY = Permissions.VIEW_CHANNEL | Permissions.READ_MESSAGE_HISTORY;

export const isReadable = (channel: ChannelRecord | undefined): channel is ChannelRecord =>
  channel !== undefined && PermissionStore.canIn(channel, READ_HISTORY);

const hasRecentMessage = ({ id, guildId }: ChannelRecord): boolean =>
  !guildId || isYounger(lastMessageIds.get(id), 7 * DAY);

const joinIds = new WeakMap<GuildRecord, Id>();

/** Returns the id for the time when the user joined the guild. A channel that they never opened is read up to then. */
function getJoinId(channel: ChannelRecord | undefined): Id | undefined {
  const guild = GuildStore.getGuild(channel?.guildId);
  if (!guild?.joinedAt) return undefined;
  let id = joinIds.get(guild);
  if (!id) {
    id = timestampToSnowflake(Date.parse(guild.joinedAt));
    joinIds.set(guild, id);
  }
  return id;
}

const isYounger = (id: Id | null | undefined, age: number) =>
  Boolean(id) && snowflakeToTimestamp(id as Id) > serverNow() - age;
