import { Endpoints } from "@/core/api/Endpoints";
import { HttpClient } from "@/core/http/HttpClient";
import { Logger } from "@/core/util/Logger";
import type { Id } from "@/core/wire/common";
import { UserStore } from "@/stores/users/UserStore";
import { TypingStore } from "./TypingStore";

const DELAY = 1500;
const SPACING = 8000;
const CROWD = 5;
const SPACING_IN_CROWD = 10_000;

/** Sends throttled typing notifications, and shows the user as typing locally at once. */
export const TypingSender = new (class TypingSender {
  private readonly log = new Logger("Typing");
  private channelId: Id | null = null;
  private nextSend = 0;
  private timer: ReturnType<typeof setTimeout> | undefined;

  typing(channelId: Id): void {
    const userId = UserStore.currentUserId;
    if (!userId || (channelId === this.channelId && performance.now() < this.nextSend)) return;
    this.nextSend = performance.now() + (TypingStore.getCount(channelId) > CROWD ? SPACING_IN_CROWD : SPACING);
    this.channelId = channelId;
    TypingStore.startTyping(channelId, userId);
    clearTimeout(this.timer);
    this.timer = setTimeout(() => void this.send(channelId), DELAY);
  }

  /** Called when the text was sent or cleared. */
  clear(channelId: Id): void {
    if (channelId !== this.channelId) return;
    clearTimeout(this.timer);
    this.channelId = null;
    const userId = UserStore.currentUserId;
    if (userId) TypingStore.stopTyping(channelId, userId);
  }

  reset(): void {
    clearTimeout(this.timer);
    this.channelId = null;
  }

  private async send(channelId: Id): Promise<void> {
    try {
      await HttpClient.post(Endpoints.channelTyping(channelId));
    } catch (error) {
      this.log.error("Failed to send typing indicator to channel", channelId, error);
    }
  }
})();
