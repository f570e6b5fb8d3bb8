import { RouterSync } from "@/router/RouterSync";
import { InboxStore } from "@/stores/messages/collections/InboxStore";
import { RecentMentionsStore } from "@/stores/messages/collections/RecentMentionsStore";
import { SavedMessagesStore } from "@/stores/messages/collections/SavedMessagesStore";
import { ensureSavedMessages } from "@/stores/messages/collections/savedMessageActions";
import { jumpToFirstUnread } from "@/stores/messages/history/messageHistory";
import { ReadStateStore } from "@/stores/readStates/ReadStateStore";
import { getUnreadChannelIds } from "@/stores/readStates/readStateActions";
import { SelectedGuildStore } from "@/stores/selection/SelectedGuildStore";
import { toastFailure } from "@/uikit/forms/toastFailure";

export function jumpToOldestUnread(): void {
  if (RouterSync.channelId) jumpToFirstUnread(RouterSync.channelId);
}

export function markChannelRead(): void {
  const { channelId } = RouterSync;
  if (!channelId) return;
  // Removes the line above the new messages. Escape in the composer also scrolls to the end, which keeps that line.
  ReadStateStore.clearStickyUnread(channelId);
  if (ReadStateStore.hasUnread(channelId)) ReadStateStore.ack(channelId);
}

/** Marks the first unread channel in the inbox's current tab as read. Loads the tab's messages first if needed. */
export async function markTopInboxChannelRead(): Promise<void> {
  const isBookmarks = InboxStore.selectedTab === "bookmarks";
  if (isBookmarks) await ensureSavedMessages();
  else if (!RecentMentionsStore.fetched) {
    await import("@/stores/messages/collections/mentionActions")
      .then(({ fetchRecentMentions }) => fetchRecentMentions())
      .catch(toastFailure);
  }
  const messages = isBookmarks ? SavedMessagesStore.savedMessages : RecentMentionsStore.recentMentions;
  const unread = messages.find(({ channelId }) => ReadStateStore.hasUnread(channelId));
  if (unread) ReadStateStore.ack(unread.channelId);
}

export function markGuildRead(): void {
  const guildId = SelectedGuildStore.selectedGuildId;
  if (guildId) void ReadStateStore.ackMany(getUnreadChannelIds(guildId));
}
