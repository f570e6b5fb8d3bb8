import { expect, test } from "vitest";
import { signIn } from "@/app/testing";
import { InboxStore } from "@/stores/messages/collections/InboxStore";
import { RecentMentionsStore } from "@/stores/messages/collections/RecentMentionsStore";
import { SavedMessagesStore } from "@/stores/messages/collections/SavedMessagesStore";
import { ReadStateStore } from "@/stores/readStates/ReadStateStore";
import { markTopInboxChannelRead } from "./reading";

test.each(["mentions", "bookmarks"] as const)(
  "unread %s can be marked as read before the inbox has been opened",
  async (tab) => {
    const { me, others, guildId } = await signIn();
    const { id } = await me.request("POST", `/guilds/${guildId}/channels`, { name: "asked", type: 0 });
    const message = await others[0]!.request("POST", `/channels/${id}/messages`, { content: `<@${me.id}>` });
    await me.request("POST", "/users/@me/saved-messages", { channel_id: id, message_id: message.id });
    await expect.poll(() => ReadStateStore.hasUnread(id)).toBe(true);
    RecentMentionsStore.reset();
    SavedMessagesStore.reset();
    InboxStore.setTab(tab);

    await markTopInboxChannelRead();
    expect(ReadStateStore.hasUnread(id)).toBe(false);
  },
);
