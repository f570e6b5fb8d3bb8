import { autorun } from "mobx";
import { DeveloperOptionsStore } from "@/core/settings/DeveloperOptionsStore";
import { AuthenticationStore } from "@/gateway/AuthenticationStore";
import { TypingStore } from "@/stores/drafts/TypingStore";
import { SelectedChannelStore } from "@/stores/selection/SelectedChannelStore";

const REPEAT_MS = 5000;

/** A developer option: keeps the user listed as typing in the open channel, on this device only. */
export function followShowMyselfTyping(): void {
  let timer: ReturnType<typeof setInterval> | undefined;
  autorun(() => {
    clearInterval(timer);
    const channelId = DeveloperOptionsStore.showMyselfTyping && SelectedChannelStore.currentChannelId;
    const userId = AuthenticationStore.currentUserId;
    if (!channelId || !userId) return;
    const markTyping = () => TypingStore.startTyping(channelId, userId);
    markTyping();
    timer = setInterval(markTyping, REPEAT_MS);
  });
}
