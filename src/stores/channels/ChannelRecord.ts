import { ChannelType } from "@/core/api/constants";
import { snowflakeToTimestamp } from "@/core/api/snowflake";
import type { Channel } from "@/core/wire/channels";
import type { Id } from "@/core/wire/common";
import { lastMessageIds } from "./lastMessageIds";
import { PermissionOverwriteRecord } from "./PermissionOverwriteRecord";
import { UserPinnedDMStore } from "./UserPinnedDMStore";

/** Partial, because the personal notes channel is created by the client. */
type ChannelData = Partial<Omit<Channel, "type">> & { id: Id; type: ChannelType };

const PRIVATE_TYPES: ReadonlySet<ChannelType> = new Set([
  ChannelType.DM,
  ChannelType.GROUP_DM,
  ChannelType.DM_PERSONAL_NOTES,
]);

/** A guild channel or category, a DM, a group DM or the personal notes. */
export class ChannelRecord {
  /** By role or user id. */
  readonly permissionOverwrites: ReadonlyMap<Id, PermissionOverwriteRecord>;

  constructor(
    private readonly data: ChannelData,
    /** The users in a private channel, without the signed-in user. */
    readonly recipientIds: readonly Id[] = data.recipients?.map((user) => user.id) ?? [],
  ) {
    const overwrites = data.permission_overwrites?.map(PermissionOverwriteRecord.fromWire) ?? [];
    this.permissionOverwrites = new Map(overwrites.map((overwrite) => [overwrite.id, overwrite]));
  }

  get id() {
    return this.data.id;
  }
  get type() {
    return this.data.type;
  }
  get guildId() {
    return this.data.guild_id;
  }
  get name() {
    return this.data.name;
  }
  get topic() {
    return this.data.topic ?? null;
  }
  /** Where a link channel leads. */
  get url() {
    return this.data.url ?? null;
  }
  /** Group DMs only. */
  get icon() {
    return this.data.icon ?? null;
  }
  /** Group DMs only. */
  get ownerId() {
    return this.data.owner_id ?? null;
  }
  get position() {
    return this.data.position ?? 0;
  }
  /** The category that contains the channel. */
  get parentId() {
    return this.data.parent_id ?? null;
  }
  /** In bits per second. */
  get bitrate() {
    return this.data.bitrate ?? null;
  }
  get userLimit() {
    return this.data.user_limit ?? null;
  }
  get rtcRegion() {
    return this.data.rtc_region ?? null;
  }
  get nsfw() {
    return this.data.nsfw ?? false;
  }
  /** Slowmode, in seconds. */
  get rateLimitPerUser() {
    return this.data.rate_limit_per_user ?? 0;
  }
  /** A group DM's nicknames, by user id. */
  get nicks() {
    return this.data.nicks ?? {};
  }
  get flags() {
    return this.data.flags ?? 0;
  }
  get lastMessageId() {
    return lastMessageIds.get(this.id) ?? null;
  }
  /** Pinned to the top of the DM list. */
  get isPinned() {
    return UserPinnedDMStore.isPinned(this.id);
  }
  get createdAt() {
    return new Date(snowflakeToTimestamp(this.id));
  }

  isPrivate() {
    return PRIVATE_TYPES.has(this.type);
  }
  isDM() {
    return this.type === ChannelType.DM;
  }
  isGroupDM() {
    return this.type === ChannelType.GROUP_DM;
  }
  isPersonalNotes() {
    return this.type === ChannelType.DM_PERSONAL_NOTES;
  }
  isGuildText() {
    return this.type === ChannelType.GUILD_TEXT;
  }
  isGuildVoice() {
    return this.type === ChannelType.GUILD_VOICE;
  }
  isGuildCategory() {
    return this.type === ChannelType.GUILD_CATEGORY;
  }
  /** Whether the channel has a page in the app. Categories and link channels have none. */
  hasPage() {
    return !this.isGuildCategory() && !this.url;
  }
  isNSFW() {
    return this.nsfw;
  }
  /** The other user of a DM. */
  getRecipientId(): Id | undefined {
    return this.isDM() ? this.recipientIds[0] : undefined;
  }

  withRecipients(recipientIds: readonly Id[]): ChannelRecord {
    return new ChannelRecord(this.data, recipientIds);
  }
  withoutOverwrite(id: Id): ChannelRecord {
    const overwrites = this.data.permission_overwrites?.filter((overwrite) => overwrite.id !== id);
    return new ChannelRecord({ ...this.data, permission_overwrites: overwrites }, this.recipientIds);
  }

  toJSON() {
    return this.data;
  }
}
