import { reaction } from "mobx";
import { useEffect } from "react";
import { Logger } from "@/core/util/Logger";
import { WindowStore } from "@/core/window/WindowStore";
import type { Id } from "@/core/wire/common";
import { MessageStore } from "@/stores/messages/MessageStore";
import { ReadStateStore } from "@/stores/readStates/ReadStateStore";
import { LayerManager } from "@/uikit/layers/LayerManager";

const log = new Logger("ReadStates");

/** Whoever sees the newest message has read the channel; the line above what was new stays until they leave. */
export function useAcknowledgement(channelId: Id, list: { readonly isPinned: boolean } | null): void {
  useEffect(() => {
    if (!list) return;
    const stop = reaction(
      () =>
        list.isPinned &&
        WindowStore.focused &&
        !LayerManager.isPageCovered &&
        !ReadStateStore.getIfExists(channelId)?.isManualAck &&
        ReadStateStore.hasUnread(channelId) &&
        // A stale list takes in no new messages, so its end is not the channel's.
        MessageStore.getMessages(channelId).isFresh(),
      (isRead) => {
        if (!isRead) return;
        log.debug("The end of the channel is in view", channelId);
        ReadStateStore.handleChannelAckWithStickyUnread({ channelId });
      },
      { fireImmediately: true },
    );
    return () => {
      stop();
      ReadStateStore.handleClearManualAck({ channelId });
      ReadStateStore.clearStickyUnread(channelId);
    };
  }, [channelId, list]);
}
