import { type DeveloperOptions, DeveloperOptionsStore } from "@/core/settings/DeveloperOptionsStore";
import type { Id } from "@/core/wire/common";
import { type GuildVerificationReason, GuildVerificationStore } from "@/stores/guilds/GuildVerificationStore";

export interface Barrier {
  reason?: GuildVerificationReason;
  /** Milliseconds, as of now. */
  timeRemaining?: number | null;
}

const MOCKS: Partial<Record<DeveloperOptions["mockVerificationBarrier"], Barrier>> = {
  unclaimed_account: { reason: "UNCLAIMED_ACCOUNT" },
  unverified_email: { reason: "UNVERIFIED_EMAIL" },
  account_too_new: { reason: "ACCOUNT_TOO_NEW", timeRemaining: 300_000 },
  not_member_long: { reason: "NOT_MEMBER_LONG_ENOUGH", timeRemaining: 600_000 },
  no_phone: { reason: "NO_PHONE_NUMBER" },
  send_message_disabled: { reason: "SEND_MESSAGE_DISABLED" },
};

/** What keeps the user from writing in a community, if anything. */
export function getSendBarrier(guildId: Id | undefined): Barrier | undefined {
  if (!guildId) return;
  const mock = MOCKS[DeveloperOptionsStore.mockVerificationBarrier];
  if (mock) {
    const timeRemaining = mock.timeRemaining && (DeveloperOptionsStore.mockBarrierTimeRemaining ?? mock.timeRemaining);
    return { ...mock, timeRemaining };
  }
  const status = GuildVerificationStore.getVerificationStatus(guildId);
  if (!status || status.canAccess) return;
  return { reason: status.reason, timeRemaining: GuildVerificationStore.getTimeRemaining(guildId) };
}
