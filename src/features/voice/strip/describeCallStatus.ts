import { t } from "@lingui/core/macro";
import type { Id } from "@/core/wire/common";
import { CallStore } from "@/voice/calls/CallStore";
import type { CallControlsVariant } from "@/voice/calls/getChannelCallState";

export function describeCallStatus(variant: CallControlsVariant, channelId: Id): string {
  // Whoever reads "In call" begins to talk.
  const isUnanswered =
    CallStore.getParticipants(channelId).length <= 1 && !!CallStore.getCall(channelId)?.ringing.length;
  return {
    incoming: t`Incoming call`,
    join: t`Call available`,
    connecting: t`Connecting...`,
    inCall: isUnanswered ? t`Connecting...` : t`In call`,
    hidden: t`Voice Call`,
  }[variant];
}
