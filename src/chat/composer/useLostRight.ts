import { t } from "@lingui/core/macro";
import { when } from "mobx";
import { useEffect } from "react";
import type { Id } from "@/core/wire/common";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { getWritingBarrier } from "@/stores/channels/getWritingBarrier";
import { DraftStore } from "@/stores/drafts/DraftStore";
import { offerText } from "@/stores/drafts/offerText";
import { describeBarrier } from "./barriers/describeBarrier";

/** Offers the draft for copying when the user may no longer write here: it is out of sight until they may again. */
export function useLostRight(channelId: Id, disabled: boolean): void {
  useEffect(() => {
    if (disabled) return;
    const isLost = () => {
      // In a conversation, it is the user who has blocked the other. Of a lost channel, `lostPlaces` tells.
      const channel = ChannelStore.getChannel(channelId);
      return channel?.isPrivate() === false && getWritingBarrier(channel) !== undefined;
    };
    return when(isLost, () => {
      const draft = DraftStore.getDraft(channelId);
      const channel = ChannelStore.getChannel(channelId);
      const reason = channel && describeBarrier(channel)?.message;
      if (draft)
        offerText(reason ?? t`You do not have permission to send messages in this channel.`, draft, () => !isLost());
    });
  }, [channelId, disabled]);
}
