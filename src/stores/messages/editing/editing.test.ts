import { runInAction, when } from "mobx";
import { afterEach, expect, test } from "vitest";
import { signIn } from "@/app/testing";
import { RouterSync } from "@/router/RouterSync";
import { DraftStore } from "@/stores/drafts/DraftStore";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import { MessageStore } from "../MessageStore";
import { MessageEditingStore } from "./MessageEditingStore";

afterEach(() => {
  runInAction(() => Object.assign(RouterSync, { guildId: null, channelId: null }));
});

test.each([
  { draft: "", left: "Meet at six" },
  { draft: "Who is coming?", left: "Who is coming?" },
])("an edit's text is kept when its message is deleted, with '$draft' in the composer", async ({ draft, left }) => {
  const { me, guildId, channelId } = await signIn(1);
  const path = `/channels/${channelId}/messages`;
  const { id } = await me.request("POST", path, { content: "Meet at five" });
  runInAction(() => Object.assign(RouterSync, { guildId, channelId }));
  await when(() => MessageStore.getMessages(channelId).has(id));
  DraftStore.createDraft(channelId, draft);
  MessageEditingStore.startEditing(channelId, id, "Meet at five");
  MessageEditingStore.setEditingContent(channelId, id, "Meet at six");
  // Editing the same message again keeps the typed text.
  MessageEditingStore.startEditing(channelId, id, "Meet at five");

  await me.request("DELETE", `${path}/${id}`);
  await when(() => !MessageEditingStore.getEditingMessageId(channelId));
  expect(DraftStore.getDraft(channelId)).toBe(left);
  expect(ToastStore.currentToast?.data.children).toMatch(
    /^The message you were editing was deleted\. Press here to copy/,
  );
});
