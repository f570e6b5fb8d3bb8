import { isAhead } from "@/core/util/isAhead";
import { serverNow } from "@/core/util/serverClock";
import type { Id } from "@/core/wire/common";
import { GuildMemberStore } from "@/stores/members/GuildMemberStore";
import { UserStore } from "@/stores/users/UserStore";
import type { GuildRecord } from "./GuildRecord";
import { GuildStore } from "./GuildStore";

export const GuildVerificationReason = {
  UNCLAIMED_ACCOUNT: "UNCLAIMED_ACCOUNT",
  UNVERIFIED_EMAIL: "UNVERIFIED_EMAIL",
  ACCOUNT_TOO_NEW: "ACCOUNT_TOO_NEW",
  NOT_MEMBER_LONG_ENOUGH: "NOT_MEMBER_LONG_ENOUGH",
  NO_PHONE_NUMBER: "NO_PHONE_NUMBER",
  SEND_MESSAGE_DISABLED: "SEND_MESSAGE_DISABLED",
  TIMED_OUT: "TIMED_OUT",
} as const;
export type GuildVerificationReason = (typeof GuildVerificationReason)[keyof typeof GuildVerificationReason];

interface Restriction {
  reason: GuildVerificationReason;
  /** In milliseconds since 1970. */
  endsAt?: number;
}

const MINUTE = 60_000;
const SENDING_DISABLED = 16;

/** What a community, or staff, asks of its members before they may write and react there. */
export const GuildVerificationStore = new (class GuildVerificationStore {
  /** Undefined where nothing keeps the user from writing. The remaining time is as of now. */
  getBarrier(guildId: Id | null | undefined) {
    const guild = GuildStore.getGuild(guildId);
    const { reason, endsAt } = (guild && this.compute(guild)) ?? {};
    return reason && { reason, timeRemaining: endsAt ? Math.max(0, endsAt - serverNow()) : null };
  }

  private compute(guild: GuildRecord): Restriction | undefined {
    const user = UserStore.currentUser;
    if (!user) return refuse("UNCLAIMED_ACCOUNT");
    const member = GuildMemberStore.getMember(guild.id, user.id);
    const timeout = Number(member?.communicationDisabledUntil ?? 0);
    if (isAhead(timeout)) return refuse("TIMED_OUT", timeout);
    if (guild.disabledOperations & SENDING_DISABLED) return refuse("SEND_MESSAGE_DISABLED");

    const level = guild.verificationLevel;
    if (guild.isOwner(user.id) || !level || member?.roles.size) return;
    if (!user.isClaimed()) return refuse("UNCLAIMED_ACCOUNT");
    if (!user.verified) return refuse("UNVERIFIED_EMAIL");
    // Nobody joins before they have an account: this ends last.
    const longEnough = Number(member?.joinedAt ?? 0) + 10 * MINUTE;
    if (level >= 3 && isAhead(longEnough)) return refuse("NOT_MEMBER_LONG_ENOUGH", longEnough);
    const oldEnough = Number(user.createdAt) + 5 * MINUTE;
    if (level >= 2 && isAhead(oldEnough)) return refuse("ACCOUNT_TOO_NEW", oldEnough);
    if (level >= 4 && !user.phone) return refuse("NO_PHONE_NUMBER");
  }
})();

const refuse = (reason: GuildVerificationReason, endsAt?: number): Restriction => ({ reason, endsAt });
