import { t } from "@lingui/core/macro";
import { openClaimAccountModal } from "@/open/account";
import { openPhoneAddModal } from "@/open/security";
import { openUserSettings } from "@/open/settings";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { getChannelDisplayName } from "@/stores/channels/getChannelDisplayName";
import { getWritingBarrier, type WritingBarrier } from "@/stores/channels/getWritingBarrier";
import type { UserRecord } from "@/stores/users/UserRecord";
import { UserStore } from "@/stores/users/UserStore";
import { loadOrShowError } from "@/uikit/util/loading";

export interface BarrierText {
  message: string;
  /** What the user can do to be allowed to write. */
  action?: { text: string; run: () => unknown };
  /** How long the barrier will remain, in milliseconds. */
  timeRemaining?: number | null;
}

/** Asks first, because the button is where the one to send was. */
const unblock = async (user: UserRecord) =>
  (await loadOrShowError(() => import("@/stores/relationships/friendActions")))?.confirmUnblockUser(user);

const claimAccount = () => ({ text: t`Claim Account`, run: () => openClaimAccountModal() });

/** The texts by reason. A missing permission has none, because the disabled composer itself says so. */
const TEXTS: Partial<Record<WritingBarrier["reason"], (channel: ChannelRecord) => BarrierText | undefined>> = {
  BLOCKED: (channel) => {
    const user = UserStore.getUser(channel.getRecipientId());
    return (
      user && {
        message: t`You have blocked ${{ username: getChannelDisplayName(channel) }}. Unblock them to send messages.`,
        action: { text: t`Unblock`, run: () => unblock(user) },
      }
    );
  },
  UNCLAIMED_IN_DM: () => ({
    message: t`You need to claim your account to send direct messages.`,
    action: claimAccount(),
  }),
  UNCLAIMED_ACCOUNT: () => ({
    message: t`You need to claim your account to send messages in this community.`,
    action: claimAccount(),
  }),
  UNVERIFIED_EMAIL: () => ({
    message: t`You need to verify your email to send messages in this community.`,
    action: { text: t`Verify Email`, run: () => openUserSettings({ initialTab: "account_security" }) },
  }),
  ACCOUNT_TOO_NEW: () => ({ message: t`Your account is too new to send messages in this community.` }),
  NOT_MEMBER_LONG_ENOUGH: () => ({
    message: t`You haven't been a member of this community long enough to send messages.`,
  }),
  NO_PHONE_NUMBER: () => ({
    message: t`You need to add a phone number to send messages in this community.`,
    action: { text: t`Add Phone`, run: () => openPhoneAddModal() },
  }),
  SEND_MESSAGE_DISABLED: () => ({
    message: t`Messaging has been temporarily disabled in this community by platform staff. This is usually due to potential spam or abuse detection.`,
  }),
  TIMED_OUT: () => ({
    message: t`You're currently timed out from this community. Messaging, reactions, and voice access are blocked until the timeout expires.`,
  }),
};

/** Returns what is shown instead of the composer: why the user can't write, and what they can do about it. */
export function describeBarrier(channel: ChannelRecord): BarrierText | undefined {
  const barrier = getWritingBarrier(channel);
  const text = barrier && TEXTS[barrier.reason]?.(channel);
  return text && { ...text, timeRemaining: barrier.timeRemaining };
}
