import { t } from "@lingui/core/macro";
import { when } from "mobx";
import { useEffect } from "react";
import type { Id } from "@/core/wire/common";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { getWritingBarrier } from "@/stores/channels/getWritingBarrier";
import { DraftStore } from "@/stores/drafts/DraftStore";
import { offerTextCopy } from "@/stores/drafts/offerTextCopy";
import { describeBarrier } from "./barriers/describeBarrier";

/** Offers to copy the draft when the user may no longer write in the channel: from then on, the draft is hidden. */
export function useOfferLockedDraft(channelId: Id, disabled: boolean): void {
  useEffect(() => {
    if (disabled) return;
    const isLocked = () => {
      // No offer in a DM: it is locked because the user has blocked the other user. Channels that are gone are handled
      // by `accessLossNotices`.
      const channel = ChannelStore.getChannel(channelId);
      return channel?.isPrivate() === false && getWritingBarrier(channel) !== undefined;
    };
    return when(isLocked, () => {
      const draft = DraftStore.getDraft(channelId);
      const channel = ChannelStore.getChannel(channelId);
      const reason = channel && describeBarrier(channel)?.message;
      if (draft)
        offerTextCopy(
          reason ?? t`You do not have permission to send messages in this channel.`,
          draft,
          () => !isLocked(),
        );
    });
  }, [channelId, disabled]);
}
