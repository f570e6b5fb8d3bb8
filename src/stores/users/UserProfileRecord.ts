import type { Id } from "@/core/wire/common";
import type { Profile, ProfileFields } from "@/core/wire/users";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { GuildMemberStore } from "@/stores/members/GuildMemberStore";

type ProfileData = Omit<Profile, "user">;

/** A user's profile, global or in one guild. */
export class UserProfileRecord {
  constructor(
    readonly userId: Id,
    /** Null for the global profile. */
    readonly guildId: Id | null,
    private readonly data: ProfileData,
  ) {}

  get userProfile() {
    return this.data.user_profile;
  }
  /** The guild-specific profile fields. */
  get guildMemberProfile() {
    return this.data.guild_member_profile ?? null;
  }
  get premiumType() {
    return this.data.premium_type ?? null;
  }
  get premiumSince() {
    return this.data.premium_since ? new Date(this.data.premium_since) : null;
  }
  get premiumLifetimeSequence() {
    return this.data.premium_lifetime_sequence ?? null;
  }
  get mutualFriends() {
    return this.data.mutual_friends ?? null;
  }
  get mutualGuilds() {
    return this.data.mutual_guilds ?? null;
  }
  get guild() {
    return GuildStore.getGuild(this.guildId);
  }
  get guildMember() {
    return GuildMemberStore.getMember(this.guildId, this.userId);
  }

  /** Returns the fields to show: those of the guild profile where they are set, otherwise the global ones. */
  getEffectiveProfile(): ProfileFields {
    const own = this.userProfile;
    const here = this.guildMemberProfile;
    if (!here) return own;
    const showsBanner = !this.guildMember?.isBannerUnset();
    return {
      bio: here.bio ?? own.bio,
      pronouns: here.pronouns ?? own.pronouns,
      accent_color: here.accent_color ?? own.accent_color,
      banner: showsBanner ? (here.banner ?? own.banner) : null,
      banner_color: showsBanner ? (here.banner_color ?? own.banner_color) : null,
    };
  }

  withUpdates(update: Partial<ProfileData>): UserProfileRecord {
    return new UserProfileRecord(this.userId, this.guildId, { ...this.data, ...update });
  }
  withGuildId(guildId: Id | null): UserProfileRecord {
    return new UserProfileRecord(this.userId, guildId, this.data);
  }
}
