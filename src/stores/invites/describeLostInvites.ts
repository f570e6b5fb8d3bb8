import { t } from "@lingui/core/macro";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";

/** A warning for the dialog that confirms the deletion of a channel. Categories and link channels have no invites. */
export const describeLostInvites = (channel: ChannelRecord): string =>
  channel.hasPage() ? t`Invite links to this channel will stop working.` : "";
