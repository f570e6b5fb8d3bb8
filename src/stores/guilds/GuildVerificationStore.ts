import { DisabledOperation } from "@/core/api/constants";
import { isInFuture } from "@/core/util/isInFuture";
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

/** Tells why the user can't write or react in a guild: verification level, timeout, or sending disabled by staff. */
export const GuildVerificationStore = new (class GuildVerificationStore {
  /** Returns undefined if the user may write. `timeRemaining` is in milliseconds, or null if waiting doesn't help. */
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
    if (isInFuture(timeout)) return refuse("TIMED_OUT", timeout);
    if (guild.disabledOperations & DisabledOperation.SENDING) return refuse("SEND_MESSAGE_DISABLED");

    const level = guild.verificationLevel;
    if (guild.isOwner(user.id) || !level || member?.roles.size) return;
    if (!user.isClaimed()) return refuse("UNCLAIMED_ACCOUNT");
    if (!user.verified) return refuse("UNVERIFIED_EMAIL");
    // Checked before the account's age: users join after they have created the account, so this wait ends later.
    const memberWaitEndsAt = Number(member?.joinedAt ?? 0) + 10 * MINUTE;
    if (level >= 3 && isInFuture(memberWaitEndsAt)) return refuse("NOT_MEMBER_LONG_ENOUGH", memberWaitEndsAt);
    const accountWaitEndsAt = Number(user.createdAt) + 5 * MINUTE;
    if (level >= 2 && isInFuture(accountWaitEndsAt)) return refuse("ACCOUNT_TOO_NEW", accountWaitEndsAt);
    if (level >= 4 && !user.phone) return refuse("NO_PHONE_NUMBER");
  }
})();

const refuse = (reason: GuildVerificationReason, endsAt?: number): Restriction => ({ reason, endsAt });
