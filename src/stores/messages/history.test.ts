import { runInAction, when } from "mobx";
import { afterEach, expect, test, vi } from "vitest";
import { signIn } from "@/app/testing";
import type { Id } from "@/core/wire";
import { ConnectionStore } from "@/gateway/ConnectionStore";
import { RouterSync } from "@/router/RouterSync";
import { DimensionStore } from "@/stores/selection/DimensionStore";
import { addPost } from "../../../server/posts.ts";
import { state } from "../../../server/state.ts";
import { MessageStore } from "./MessageStore";
import { fetchMessages, jumpChannelToPresent } from "./messageHistory";

const goTo = (guildId: Id | null, channelId: Id | null, messageId: Id | null = null) =>
  runInAction(() => Object.assign(RouterSync, { guildId, channelId, messageId }));

afterEach(() => goTo(null, null));

/** A channel in which somebody has counted from 1. */
async function openCount(length: number) {
  const client = await signIn(2);
  const { channelId, guildId, others } = client;
  const room = state.rooms.get(channelId)!;
  const posts = Array.from({ length }, (_, index) => addPost(room, others[0]!.id, { content: String(index + 1) }));
  goTo(guildId, channelId);
  await when(() => MessageStore.getMessages(channelId).ready);
  return {
    ...client,
    idOf: (count: number) => posts[count - 1]!.id,
    say: (content: string) => others[0]!.request("POST", `/channels/${channelId}/messages`, { content }),
    /** "451…500": from the first to the last message in the list. */
    shown: () => {
      const { messages } = MessageStore.getMessages(channelId);
      return `${messages[0]?.content}…${messages.at(-1)?.content}`;
    },
    scrollUp: () => fetchMessages(channelId, MessageStore.getMessages(channelId).first()!.id, null),
    scrollDown: () => fetchMessages(channelId, null, MessageStore.getMessages(channelId).last()!.id),
  };
}

test("history is read back and forth, by a link and to the present, with few requests", async () => {
  const { guildId, channelId, idOf, shown, scrollUp, scrollDown } = await openCount(500);
  expect(shown()).toBe("451…500");
  for (let page = 0; page < 4; page++) await scrollUp();
  expect(shown()).toBe("251…350");
  expect(MessageStore.getMessages(channelId)).toMatchObject({ hasMoreBefore: true, hasMoreAfter: true });

  const request = vi.spyOn(globalThis, "fetch");
  await scrollDown();
  jumpChannelToPresent(channelId);
  expect(shown()).toBe("451…500");
  expect(request).not.toHaveBeenCalled();
  request.mockRestore();

  goTo(guildId, channelId, idOf(100));
  await when(() => MessageStore.getMessages(channelId).jumpTargetId === idOf(100));
  expect(shown()).toBe("75…124");
  expect(MessageStore.getMessages(channelId).has(idOf(100), false)).toBe(true);
  await Promise.all([scrollDown(), scrollDown(), scrollUp()]);
  expect(shown()).toBe("25…174");
});

test("what happens in a channel while its history is on the way is in it afterwards", async () => {
  const { others, channelId, idOf, say, shown } = await openCount(3);
  const path = `/channels/${channelId}/messages`;
  const page = vi.spyOn(globalThis, "fetch");
  // The answer is a picture of the channel as it was before all this.
  page.mockImplementationOnce(async (...request) => {
    const answer = await fetch(...request);
    await others[0]!.request("DELETE", `${path}/${idOf(2)}`);
    await others[0]!.request("PATCH", `${path}/${idOf(3)}`, { content: "three" });
    await say("4");
    await expect.poll(() => shown()).toBe("1…4");
    return answer;
  });
  await fetchMessages(channelId, null, null);
  page.mockRestore();
  expect(MessageStore.getMessages(channelId).messages.map(({ content }) => content)).toEqual(["1", "three", "4"]);
});

test("after a new session the channel is complete again, and whoever reads further up keeps their place", async () => {
  const { channelId, say, shown, scrollUp } = await openCount(120);
  await scrollUp();
  runInAction(() =>
    DimensionStore.updateChannelDimensions(channelId, { scrollTop: 100, scrollHeight: 5000, offsetHeight: 800 }),
  );
  ConnectionStore.socket!.reset();
  await say("121");
  await when(() => ConnectionStore.isConnected);
  await expect.poll(shown).toBe("21…121");
  expect(MessageStore.getMessages(channelId).hasMoreBefore).toBe(true);
});
