import { plural, t } from "@lingui/core/macro";
import type { Id } from "@/core/wire/common";
import { CallStore } from "@/voice/calls/CallStore";
import type { CallControlsVariant } from "@/voice/calls/getChannelCallState";

/** Returns "In call" only if another user is in the call: the user begins to talk when they read it. */
function describeOwnCall(channelId: Id): string {
  const count = Math.max(1, CallStore.getParticipants(channelId).length);
  if (count > 1) return t`In call`;
  if (CallStore.getCall(channelId)?.ringing.length) return t`Connecting...`;
  return plural(count, { one: "# participant in call", other: "# participants in call" });
}

export const describeCallStatus = (variant: CallControlsVariant, channelId: Id): string =>
  ({
    incoming: t`Incoming call`,
    join: t`Call available`,
    connecting: t`Connecting...`,
    inCall: describeOwnCall(channelId),
    hidden: t`Voice Call`,
  })[variant];
