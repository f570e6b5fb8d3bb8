import { t } from "@lingui/core/macro";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";

/** For the question before a channel is deleted. Categories and links have no invites. */
export const describeLostInvites = (channel: ChannelRecord): string =>
  channel.hasPage() ? t`Invite links to this channel will stop working.` : "";
