import { runInAction, when } from "mobx";
import { afterEach, expect, test } from "vitest";
import { signIn } from "@/app/testing";
import { RouterSync } from "@/router/RouterSync";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import { DraftStore } from "./DraftStore";
import { ReplyStateStore } from "./ReplyStateStore";

afterEach(() => runInAction(() => Object.assign(RouterSync, { guildId: null, channelId: null })));

test("a user who is writing a reply is told when the original message is deleted", async () => {
  const { me, guildId, channelId } = await signIn(1);
  const path = `/channels/${channelId}/messages`;
  runInAction(() => Object.assign(RouterSync, { guildId, channelId }));
  for (const [draft, notice] of [
    ["", undefined],
    ["Yes, please", "Original message was deleted"],
  ] as const) {
    const { id } = await me.request("POST", path, { content: "Shall I delete everything?" });
    DraftStore.createDraft(channelId, draft);
    ReplyStateStore.startReply(channelId, id, true);
    await me.request("DELETE", `${path}/${id}`);
    await when(() => !ReplyStateStore.getReplyingMessage(channelId));
    expect(ToastStore.currentToast?.data.children).toBe(notice);
  }
});
