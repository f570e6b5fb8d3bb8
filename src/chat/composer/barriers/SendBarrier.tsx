import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { openClaimAccountModal } from "@/open/account";
import { openPhoneAddModal } from "@/open/security";
import { openUserSettings } from "@/open/settings";
import type { GuildVerificationReason } from "@/stores/guilds/GuildVerificationStore";
import type { BarrierText } from "./BarrierBox";
import { BarrierBox } from "./BarrierBox";
import { BarrierCountdown } from "./BarrierCountdown";
import type { Barrier } from "./getSendBarrier";

const BARRIERS: Record<GuildVerificationReason, () => BarrierText> = {
  UNCLAIMED_ACCOUNT: () => ({
    message: t`You need to claim your account to send messages in this community.`,
    action: { text: t`Claim Account`, run: () => openClaimAccountModal() },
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

/** Stands in the composer's place, and says why the user can't write and what ends that. */
export const SendBarrier = observer(function SendBarrier({ reason, timeRemaining }: Barrier) {
  const text = reason ? BARRIERS[reason]() : { message: t`You cannot send messages in this community.` };
  return <BarrierBox {...text}>{timeRemaining ? <BarrierCountdown timeRemaining={timeRemaining} /> : null}</BarrierBox>;
});
