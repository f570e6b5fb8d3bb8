import { compareStructural, reaction } from "mobx";
import type { Id } from "@/core/wire/common";
import { RouterSync } from "@/router/RouterSync";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { MessageStore } from "../MessageStore";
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
      (place) => place && this.open(place.channelId, place.messageId),
      { equals: compareStructural, fireImmediately: true },
    );
  }

  private open(channelId: Id, messageId: Id | null): void {
    MessageStore.open(channelId);
    if (messageId) jumpChannelToMessage(channelId, messageId);
    else if (!MessageStore.getMessages(channelId).isFresh()) void fetchMessages(channelId, null, null);
  }

  /** An outage that began in this very frame has taken the messages away, though the channel was never seen to go. */
  handleGuildCreate(): void {
    const channel = ChannelStore.getChannel(RouterSync.channelId);
    if (channel && !MessageStore.isOpen(channel.id)) this.open(channel.id, RouterSync.messageId);
  }

  /** What is open may have missed something. What could not be loaded gets another chance. */
  handleConnectionOpen(): void {
    const { channelId, messageId } = RouterSync;
    if (!channelId || !MessageStore.isOpen(channelId)) return;
    if (messageId && !MessageStore.getMessages(channelId).ready) jumpChannelToMessage(channelId, messageId);
    else void fetchMessages(channelId, null, null);
  }

  /** Nothing was missed, but a load may have failed meanwhile, or reactions may have been counted twice. */
  handleResumed(): void {
    const { error, stale } = MessageStore.getMessages(RouterSync.channelId ?? "");
    if (error || stale) this.handleConnectionOpen();
  }
})();
