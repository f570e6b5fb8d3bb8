import { t } from "@lingui/core/macro";
import type { CallControlsVariant } from "@/voice/calls/getChannelCallState";

export const describeCallStatus = (variant: CallControlsVariant): string =>
  ({
    incoming: t`Incoming call`,
    join: t`Call available`,
    connecting: t`Connecting...`,
    inCall: t`In call`,
    hidden: t`Voice Call`,
  })[variant];
