import { expect, test } from "vitest";
import { signIn } from "@/app/testing";
import type { Message } from "@/core/wire/messages";
import { MessageForward } from "./MessageForward";

async function setUp() {
  const { platform, me, others, channelId } = await signIn();
  const path = `/channels/${channelId}/messages`;
  const source: Message = await others[0]!.request("POST", path, { content: "news" });
  return {
    channelId,
    createForward: () => new MessageForward({ id: source.id, channelId }),
    fail: (fault: { method: string; status?: number; isApplied?: boolean }) =>
      platform.fail({ user_id: me.id, path, ...fault }),
    async readOwn() {
      const messages: Message[] = await me.request("GET", path);
      const own = messages.filter(({ author }) => author.id === me.id).reverse();
      return own.map(({ content, message_snapshots }) => message_snapshots?.[0]?.content ?? content);
    },
  };
}

test("after a refused comment only the comment is sent again", async () => {
  const { channelId, createForward, fail, readOwn } = await setUp();
  const forward = createForward();
  fail({ method: "POST" });
  fail({ method: "POST", status: 403 });
  await expect(forward.sendTo(channelId, "look")).rejects.toThrow();
  await forward.sendTo(channelId, "look");
  expect(await readOwn()).toEqual(["news", "look"]);
});

test("after status 502, a forward counts as sent if the server has posted it, and else as failed", async () => {
  const { channelId, createForward, fail, readOwn } = await setUp();
  fail({ method: "POST", status: 502, isApplied: true });
  await createForward().sendTo(channelId, " ");
  expect(await readOwn()).toEqual(["news"]);

  fail({ method: "POST", status: 502 });
  await expect(createForward().sendTo(channelId, "")).rejects.toThrow();
  await createForward().sendTo(channelId, "");
  expect(await readOwn()).toEqual(["news", "news"]);
});

test("when the outcome stays unknown, a new dialog looks in the history instead of posting", async () => {
  const { channelId, createForward, fail, readOwn } = await setUp();
  fail({ method: "POST", status: 502, isApplied: true });
  fail({ method: "GET", status: 502 });
  await expect(createForward().sendTo(channelId, "")).rejects.toThrow();
  // Any further post would be refused.
  fail({ method: "POST", status: 403 });
  await createForward().sendTo(channelId, "");
  expect(await readOwn()).toEqual(["news"]);
});
