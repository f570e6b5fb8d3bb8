import { runInAction, when } from "mobx";
import { afterEach, expect, test, vi } from "vitest";
import { signIn } from "@/app/testing";
import { HttpClient } from "@/core/http/HttpClient";
import { RouterSync } from "@/router/RouterSync";
import { DraftStore } from "@/stores/drafts/DraftStore";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import { MessageStore } from "../MessageStore";
import { MessageEditingStore } from "./MessageEditingStore";
import { saveEdit } from "./saveEdit";

afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
  runInAction(() => Object.assign(RouterSync, { guildId: null, channelId: null }));
});

test.each([
  { draft: "", left: "Meet at six" },
  { draft: "Who is coming?", left: "Who is coming?" },
])("an edit outlives its message, with '$draft' in the composer", async ({ draft, left }) => {
  const { me, guildId, channelId } = await signIn(1);
  const path = `/channels/${channelId}/messages`;
  const { id } = await me.request("POST", path, { content: "Meet at five" });
  runInAction(() => Object.assign(RouterSync, { guildId, channelId }));
  await when(() => MessageStore.getMessages(channelId).has(id));
  DraftStore.createDraft(channelId, draft);
  MessageEditingStore.startEditing(channelId, id, "Meet at five");
  MessageEditingStore.setEditingContent(channelId, id, "Meet at six");
  // Asked for once more, it keeps what was typed.
  MessageEditingStore.startEditing(channelId, id, "Meet at five");

  await me.request("DELETE", `${path}/${id}`);
  await when(() => !MessageEditingStore.getEditingMessageId(channelId));
  expect(DraftStore.getDraft(channelId)).toBe(left);
  expect(ToastStore.currentToast?.data.children).toMatch(
    /^The message you were editing was deleted\. Press here to copy/,
  );
});

test("going over to another message offers what was typed for the first", async () => {
  const { channelId } = await signIn(1);
  MessageEditingStore.startEditing(channelId, "1", "one");
  MessageEditingStore.startEditing(channelId, "2", "two");
  expect(ToastStore.currentToast).toBeNull();
  MessageEditingStore.setEditingContent(channelId, "2", "two and a half");
  MessageEditingStore.startEditing(channelId, "3", "three");
  expect(ToastStore.currentToast?.data.children).toMatch(/^You are editing another message now\. Press here to copy/);
});

test("saving asks what a message says only when the connection has been silent", async () => {
  const { me, guildId, channelId } = await signIn(1);
  const { id } = await me.request("POST", `/channels/${channelId}/messages`, { content: "Meet at five" });
  runInAction(() => Object.assign(RouterSync, { guildId, channelId }));
  await when(() => MessageStore.getMessages(channelId).has(id));
  const asked = vi.spyOn(HttpClient, "get");
  const save = async (start: string, content: string) => {
    MessageEditingStore.startEditing(channelId, id, start);
    MessageEditingStore.setEditingContent(channelId, id, content);
    expect(await saveEdit(channelId, id, content, () => {})).toBe(true);
    MessageEditingStore.stopEditing(channelId);
    await when(() => MessageStore.getMessage(channelId, id)?.content === content);
  };
  await save("Meet at five", "Meet at six");
  expect(asked).not.toHaveBeenCalled();
  vi.useFakeTimers({ toFake: ["Date"], now: Date.now() + 60_000 });
  await save("Meet at six", "Meet at seven");
  expect(asked).toHaveBeenCalledTimes(1);
});
