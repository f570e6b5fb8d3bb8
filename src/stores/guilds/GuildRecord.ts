import { snowflakeToTimestamp } from "@/core/api/snowflake";
import type { Id } from "@/core/wire/common";
import type { Guild, GuildFull } from "@/core/wire/guilds";
import { GuildRoleRecord } from "./GuildRoleRecord";

const LARGE_GUILD = 250;
const ONLY_MENTIONS = 1;

export class GuildRecord {
  readonly features: ReadonlySet<string>;

  constructor(
    private readonly data: Guild,
    readonly roles: ReadonlyMap<Id, GuildRoleRecord>,
    readonly joinedAt: string | null,
    /** The guild is in an outage. */
    readonly unavailable = false,
  ) {
    this.features = new Set(data.features);
  }

  static fromGuildReadyData({ properties, roles, joined_at }: GuildFull): GuildRecord {
    const records = roles.map((role) => new GuildRoleRecord(properties.id, role));
    return new GuildRecord(properties, new Map(records.map((role) => [role.id, role])), joined_at);
  }

  get id() {
    return this.data.id;
  }
  get name() {
    return this.data.name;
  }
  get icon() {
    return this.data.icon;
  }
  get banner() {
    return this.data.banner;
  }
  get bannerWidth() {
    return this.data.banner_width;
  }
  get bannerHeight() {
    return this.data.banner_height;
  }
  get splash() {
    return this.data.splash;
  }
  get splashCardAlignment() {
    return this.data.splash_card_alignment;
  }
  get embedSplash() {
    return this.data.embed_splash;
  }
  get embedSplashWidth() {
    return this.data.embed_splash_width;
  }
  get embedSplashHeight() {
    return this.data.embed_splash_height;
  }
  get vanityURLCode() {
    return this.data.vanity_url_code;
  }
  get ownerId() {
    return this.data.owner_id;
  }
  get systemChannelId() {
    return this.data.system_channel_id;
  }
  get systemChannelFlags() {
    return this.data.system_channel_flags;
  }
  get afkChannelId() {
    return this.data.afk_channel_id;
  }
  /** In seconds. */
  get afkTimeout() {
    return this.data.afk_timeout;
  }
  get verificationLevel() {
    return this.data.verification_level;
  }
  get mfaLevel() {
    return this.data.mfa_level;
  }
  get explicitContentFilter() {
    return this.data.explicit_content_filter;
  }
  get defaultMessageNotifications() {
    return this.data.default_message_notifications;
  }
  get disabledOperations() {
    return this.data.disabled_operations;
  }
  /** As of the last time that the server sent the guild. `GuildMemberStore.getMemberCount` follows joins and leaves. */
  get memberCount() {
    return this.data.member_count;
  }

  get createdAt() {
    return new Date(snowflakeToTimestamp(this.id));
  }
  isOwner(userId: Id | null | undefined) {
    return Boolean(userId) && userId === this.ownerId;
  }
  getRole(roleId: Id) {
    return this.roles.get(roleId);
  }

  get maxStaticEmojis() {
    return this.limitOf("EMOJI");
  }
  get maxAnimatedEmojis() {
    return this.limitOf("EMOJI");
  }
  get maxStickers() {
    return this.limitOf("STICKERS");
  }
  private limitOf(what: "EMOJI" | "STICKERS") {
    if (this.features.has(`MORE_${what}`)) return 250;
    return this.features.has(`UNLIMITED_${what}`) ? Number.POSITIVE_INFINITY : 50;
  }

  get isLargeGuild() {
    return this.features.has("LARGE_GUILD_OVERRIDE") || this.memberCount > LARGE_GUILD;
  }
  /** Large communities notify of mentions only, whatever their owner chose. */
  get effectiveMessageNotifications() {
    return this.isLargeGuild ? ONLY_MENTIONS : this.defaultMessageNotifications;
  }

  withUpdates(update: Partial<Guild>): GuildRecord {
    return new GuildRecord({ ...this.data, ...update }, this.roles, this.joinedAt, this.unavailable);
  }
  withRoles(roles: ReadonlyMap<Id, GuildRoleRecord>): GuildRecord {
    return new GuildRecord(this.data, roles, this.joinedAt, this.unavailable);
  }
  asUnavailable(): GuildRecord {
    return new GuildRecord(this.data, this.roles, this.joinedAt, true);
  }

  toJSON() {
    return this.data;
  }
}
