import { action, autorun, observable } from "mobx";
import { runAt } from "@/core/util/runAt";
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

export interface GuildVerificationStatus {
  canAccess: boolean;
  reason?: GuildVerificationReason;
  /** When the restriction expires, in milliseconds since 1970. */
  endsAt?: number;
}

const MINUTE = 60_000;
const SENDING_DISABLED = 16;
const GRANTED: GuildVerificationStatus = { canAccess: true };

/** Whether the user may write in a community, and why not. */
export const GuildVerificationStore = new (class GuildVerificationStore {
  /** Changes whenever a restriction expires, so that observers recompute. */
  @observable private accessor checks = 0;

  constructor() {
    let timer: ReturnType<typeof setTimeout> | undefined;
    autorun(() => {
      clearTimeout(timer);
      const ends = GuildStore.getGuilds().flatMap((guild) => this.compute(guild).endsAt ?? []);
      if (!ends.length) return;
      timer = runAt(
        Math.min(...ends),
        action(() => {
          this.checks++;
        }),
      );
    });
  }

  /** Whether the user may write there. Nothing here keeps them from reading. */
  canAccessGuild(guildId: Id | null | undefined): boolean {
    return this.getVerificationStatus(guildId)?.canAccess ?? true;
  }

  getTimeRemaining(guildId: Id): number | null {
    const endsAt = this.getVerificationStatus(guildId)?.endsAt;
    return endsAt ? Math.max(0, endsAt - serverNow()) : null;
  }

  getVerificationStatus(guildId: Id | null | undefined): GuildVerificationStatus | null {
    const guild = GuildStore.getGuild(guildId);
    return guild ? this.compute(guild) : null;
  }

  private compute(guild: GuildRecord): GuildVerificationStatus {
    void this.checks;
    const user = UserStore.currentUser;
    if (!user) return refuse("UNCLAIMED_ACCOUNT");
    const member = GuildMemberStore.getMember(guild.id, user.id);
    const timeout = Number(member?.communicationDisabledUntil ?? 0);
    if (timeout > serverNow()) return refuse("TIMED_OUT", timeout);
    if (guild.disabledOperations & SENDING_DISABLED) return refuse("SEND_MESSAGE_DISABLED");

    const level = guild.verificationLevel;
    if (guild.isOwner(user.id) || !level || member?.roles.size) return GRANTED;
    if (!user.isClaimed()) return refuse("UNCLAIMED_ACCOUNT");
    if (!user.verified) return refuse("UNVERIFIED_EMAIL");
    const oldEnough = Number(user.createdAt) + 5 * MINUTE;
    if (level >= 2 && oldEnough > serverNow()) return refuse("ACCOUNT_TOO_NEW", oldEnough);
    const longEnough = Number(member?.joinedAt ?? 0) + 10 * MINUTE;
    if (level >= 3 && longEnough > serverNow()) return refuse("NOT_MEMBER_LONG_ENOUGH", longEnough);
    return level >= 4 && !user.phone ? refuse("NO_PHONE_NUMBER") : GRANTED;
  }
})();

const refuse = (reason: GuildVerificationReason, endsAt?: number): GuildVerificationStatus => ({
  canAccess: false,
  reason,
  endsAt,
});
