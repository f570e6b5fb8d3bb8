import { compareStructural, reaction } from "mobx";
import type { Id } from "@/core/wire";
import { RouterSync } from "@/router/RouterSync";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { MessageStore } from "./MessageStore";
import { fetchMessages, jumpChannelToMessage } from "./messageHistory";

/** Sees to it that the channel to which the address leads has its messages, and goes to the message it names. */
export const MessageLoader = new (class MessageLoader {
  constructor() {
    reaction(
      () => {
        const { channelId, messageId } = RouterSync;
        // A community that comes late, or back from an outage, brings its channels then.
        return ChannelStore.getChannel(channelId) ? { channelId: channelId as Id, messageId } : null;
      },
      (place) => {
        if (!place) return;
        MessageStore.open(place.channelId);
        if (place.messageId) jumpChannelToMessage(place.channelId, place.messageId);
        else if (!MessageStore.getMessages(place.channelId).isFresh()) void fetchMessages(place.channelId, null, null);
      },
      { equals: compareStructural, fireImmediately: true },
    );
  }

  /** What is open may have missed something. What could not be loaded gets another chance. */
  handleConnectionOpen(): void {
    const { channelId, messageId } = RouterSync;
    if (!channelId || !MessageStore.isOpen(channelId)) return;
    if (messageId && !MessageStore.getMessages(channelId).ready) jumpChannelToMessage(channelId, messageId);
    else void fetchMessages(channelId, null, null);
  }

  /** Nothing was missed, but without a connection nothing could be loaded either. */
  handleResumed(): void {
    if (MessageStore.getMessages(RouterSync.channelId ?? "").error) this.handleConnectionOpen();
  }
})();
