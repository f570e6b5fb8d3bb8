import { when } from "mobx";
import { afterEach, expect, test, vi } from "vitest";
import { signIn } from "@/app/testing";
import { normalizeMessage } from "@/core/wire/normalize/messages";
import { ModalStore } from "@/uikit/modals/ModalStore";
import { fetchMessages } from "../history/messageHistory";
import { receiveMessage } from "../MessageRecord";
import { MessageStore } from "../MessageStore";
import { fetchReactions } from "./fetchReactions";
import { MessageReactionsStore } from "./MessageReactionsStore";
import { addReaction, removeAllReactions, removeReaction } from "./reactionActions";
import { withReaction } from "./reactions";

const wave = { id: null, name: "👋", animated: false };
const named = { id: "7", name: "👋", animated: false };

test.each([
  {
    what: "the user's reaction, reported again",
    before: { count: 2, me: true },
    isAdded: true,
    isOwn: true,
    after: { count: 2, me: true },
  },
  {
    what: "another user's reaction",
    before: { count: 1, me: true },
    isAdded: true,
    isOwn: false,
    after: { count: 2, me: true },
  },
  {
    what: "the user removes their own reaction",
    before: { count: 2, me: true },
    isAdded: false,
    isOwn: true,
    after: { count: 1 },
  },
  {
    what: "the user's removal, reported again",
    before: { count: 1 },
    isAdded: false,
    isOwn: true,
    after: { count: 1 },
  },
  { what: "the last reaction is removed", before: { count: 1 }, isAdded: false, isOwn: false, after: undefined },
] as const)("counting reactions: $what", ({ before, isAdded, isOwn, after }) => {
  const others = { emoji: named, count: 5 };
  const list = withReaction([others, { emoji: wave, ...before }], wave, isAdded, isOwn);
  expect(list).toEqual([others, ...(after ? [{ emoji: wave, ...after }] : [])]);
});

afterEach(async () => {
  await vi.dynamicImportSettled(); // A dialog that is still loading would open in the next test.
  ModalStore.popAll();
});

async function openMessage() {
  const client = await signIn(2);
  const { channelId, others, me } = client;
  const message = receiveMessage(
    normalizeMessage(await others[0]!.request("POST", `/channels/${channelId}/messages`, { content: "Hi" })),
  );
  MessageStore.open(channelId);
  await fetchMessages(channelId, null, null);
  const reaction = `/channels/${channelId}/messages/${message.id}/reactions/👋`;
  return {
    ...client,
    message,
    count: () =>
      MessageStore.getMessage(channelId, message.id)?.reactions.find(({ emoji }) => emoji.name === wave.name)?.count ??
      0,
    whoOnServer: async () => (await me.request("GET", reaction)).length,
    path: `${reaction}/@me`,
  };
}

test("the last click on a reaction counts, even if the first one met a rate limit", async () => {
  const { platform, me, channelId, message, count, whoOnServer, path } = await openMessage();
  platform.fail({ user_id: me.id, method: "PUT", path, status: 429, body: { retry_after: 0.1 } });
  const first = addReaction(channelId, message.id, wave);
  expect(count()).toBe(1);
  void removeReaction(channelId, message.id, wave);
  expect(count()).toBe(0);
  await first;
  expect(await whoOnServer()).toBe(0);
  await addReaction(channelId, message.id, wave);
  await when(() => count() === 1);
  expect(await whoOnServer()).toBe(1);
});

test("removing another user's reaction is repeated after a rate limit", async () => {
  const { platform, me, others, channelId, message, count, path } = await openMessage();
  await others[0]!.request("PUT", path);
  await when(() => count() === 1);
  await fetchReactions(channelId, message.id, wave);
  const people = () => MessageReactionsStore.getReactions(message.id, wave).length;
  expect(people()).toBe(1);
  const own = path.replace("@me", others[0]!.id);
  platform.fail({ user_id: me.id, method: "DELETE", path: own, status: 429, body: { retry_after: 0.1 }, times: 2 });
  const removal = removeReaction(channelId, message.id, wave, others[0]!.id);
  expect([people(), count()]).toEqual([0, 1]);
  await removal;
  await when(() => count() === 0);
});

test("a refused reaction disappears, and a dialog shows the reason", async () => {
  const { platform, me, channelId, message, count, path } = await openMessage();
  platform.fail({ user_id: me.id, method: "PUT", path, status: 400, body: { code: "MAX_REACTIONS" } });
  await addReaction(channelId, message.id, wave);
  expect(count()).toBe(0);
  await expect.poll(() => ModalStore.modals).toHaveLength(1);
});

test("a late answer with fewer people doesn't replace the whole list", async () => {
  const { platform, me, channelId, message, others, count, path } = await openMessage();
  await addReaction(channelId, message.id, wave);
  await others[0]!.request("PUT", path);
  await when(() => count() === 2);
  platform.fail({ user_id: me.id, method: "GET", path: path.replace("/@me", ""), delay: 100 });
  const few = fetchReactions(channelId, message.id, wave, 1);
  await fetchReactions(channelId, message.id, wave);
  await few;
  expect(MessageReactionsStore.getReactions(message.id, wave)).toHaveLength(2);
});

test("a moderator removes everybody's reactions", async () => {
  const { others, channelId, message, count, whoOnServer, path } = await openMessage();
  await others[0]!.request("PUT", path);
  await when(() => count() === 1);
  await removeAllReactions(channelId, message.id);
  await when(() => count() === 0);
  expect(await whoOnServer()).toBe(0);
});
