import { expect, onTestFinished, test, vi } from "vitest";
import type { Message } from "@/core/wire/messages";
import { MessageQueue } from "./MessageQueue";

test("a text waits up to ten seconds for the files before it in the same channel", async () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  let sent: string[] = [];
  function add(name: string, channelId: string, uploadSeconds = 0) {
    const run = async () => {
      if (uploadSeconds) await new Promise((resolve) => setTimeout(resolve, uploadSeconds * 1000));
      sent.push(name);
      return {} as Message;
    };
    void MessageQueue.add(run, () => {}, channelId, uploadSeconds > 0);
  }

  add("photo", "1", 3);
  add("about it", "1");
  add("elsewhere", "2");
  await vi.advanceTimersByTimeAsync(3000);
  expect(sent).toEqual(["elsewhere", "photo", "about it"]);

  sent = [];
  add("film", "1", 60);
  add("one", "1");
  add("two", "1");
  add("photo", "1", 1);
  add("about the photo", "1");
  await vi.advanceTimersByTimeAsync(9000);
  expect(sent).toEqual([]);
  await vi.advanceTimersByTimeAsync(1000);
  add("three", "1");
  await vi.advanceTimersByTimeAsync(0);
  expect(sent).toEqual(["one", "two", "about the photo", "three"]);
  await vi.advanceTimersByTimeAsync(51_000);
  expect(sent.slice(4)).toEqual(["film", "photo"]);
});
