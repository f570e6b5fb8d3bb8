import { compareSnowflakes } from "@/core/api/snowflake";
import { roleColorToRgb } from "@/core/util/ColorUtils";
import { isEqual } from "@/core/util/isEqual";
import { isInFuture } from "@/core/util/isInFuture";
import type { Id } from "@/core/wire/common";
import type { Member } from "@/core/wire/guilds";
import type { GuildRoleRecord } from "@/stores/guilds/GuildRoleRecord";
import { GuildStore } from "@/stores/guilds/GuildStore";
import type { UserRecord } from "@/stores/users/UserRecord";
import { UserStore } from "@/stores/users/UserStore";

export type MemberData = Omit<Member, "user">;

const AVATAR_UNSET = 1;
const BANNER_UNSET = 2;

/** A user's membership in a guild. */
export class GuildMemberRecord {
  private readonly data: MemberData;

  /** Copies only the member's own fields; user and presence are stored elsewhere. */
  constructor(
    readonly guildId: Id,
    private readonly person: UserRecord,
    data: MemberData,
  ) {
    this.data = {
      nick: data.nick,
      avatar: data.avatar,
      banner: data.banner,
      accent_color: data.accent_color,
      roles: data.roles,
      joined_at: data.joined_at,
      join_source_type: data.join_source_type,
      source_invite_code: data.source_invite_code,
      inviter_id: data.inviter_id,
      mute: data.mute,
      deaf: data.deaf,
      communication_disabled_until: data.communication_disabled_until,
      profile_flags: data.profile_flags,
    };
  }

  get userId() {
    return this.person.id;
  }
  /** The user's current record. */
  get user() {
    return UserStore.getUser(this.userId) ?? this.person;
  }
  /** Without @everyone. */
  get roles(): ReadonlySet<Id> {
    return new Set(this.data.roles);
  }
  get nick() {
    return this.data.nick ?? null;
  }
  get avatar() {
    return this.data.avatar ?? null;
  }
  get banner() {
    return this.data.banner ?? null;
  }
  get accentColor() {
    return this.data.accent_color ?? null;
  }
  get joinedAt() {
    return this.data.joined_at ? new Date(this.data.joined_at) : null;
  }
  /** Whether a moderator has muted the member in voice channels. `deaf` is also set by moderators. */
  get mute() {
    return this.data.mute;
  }
  get deaf() {
    return this.data.deaf;
  }
  get communicationDisabledUntil() {
    const until = this.data.communication_disabled_until;
    return until ? new Date(until) : null;
  }

  /** Bits for avatar and banner, set if the member shows none in this guild, not even their global one. */
  get profileFlags() {
    return this.data.profile_flags;
  }
  isAvatarUnset() {
    return (this.profileFlags & AVATAR_UNSET) !== 0;
  }
  isBannerUnset() {
    return (this.profileFlags & BANNER_UNSET) !== 0;
  }
  isTimedOut() {
    return isInFuture(Number(this.communicationDisabledUntil));
  }

  /** The highest role first. */
  getSortedRoles(): GuildRoleRecord[] {
    const roles = GuildStore.getGuild(this.guildId)?.roles;
    return [...this.roles]
      .flatMap((id) => roles?.get(id) ?? [])
      .sort((a, b) => b.position - a.position || compareSnowflakes(a.id, b.id));
  }

  /** The colour of the name, if a role gives one. */
  getColorString(): string | undefined {
    const everyone = GuildStore.getGuild(this.guildId)?.getRole(this.guildId);
    const role = [...this.getSortedRoles(), everyone].find((role) => role?.color);
    return role && roleColorToRgb(role.color);
  }

  toJSON(): Member {
    return { user: this.user.toJSON(), ...this.data };
  }

  /** Returns the same record when nothing changes. */
  withUpdates(update: Partial<MemberData>): GuildMemberRecord {
    for (const key in this.data) {
      const before = this.data[key as keyof MemberData];
      const after = update[key as keyof MemberData];
      if (after !== undefined && after !== before && !isEqual(after, before))
        return new GuildMemberRecord(this.guildId, this.person, { ...this.data, ...update });
    }
    return this;
  }
}
