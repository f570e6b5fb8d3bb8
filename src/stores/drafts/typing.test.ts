import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { signIn } from "@/app/testing";
import { TypingSender } from "./TypingSender";
import { TypingStore } from "./TypingStore";

beforeEach(() => vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout", "performance"] }));
afterEach(() => vi.useRealTimers());

test("a user no longer shows as typing after ten seconds without a new event, or once they stop", () => {
  TypingStore.startTyping("1", "ada");
  TypingStore.startTyping("1", "ben");
  vi.advanceTimersByTime(6000);
  TypingStore.startTyping("1", "ada");
  vi.advanceTimersByTime(5000);
  expect(TypingStore.getTypingUsers("1")).toEqual(["ada"]);
  vi.advanceTimersByTime(5000);
  expect(TypingStore.getTypingUsers("1")).toEqual([]);
  TypingStore.startTyping("1", "ada");
  TypingStore.stopTyping("1", "ada");
  expect(TypingStore.getCount("1")).toBe(0);
});

test("steady typing is reported every eight seconds, and not at all if the text is cleared at once", async () => {
  vi.useRealTimers();
  const { channelId } = await signIn(1);
  const request = vi.spyOn(globalThis, "fetch");
  vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout", "performance"] });
  const typeFor = (seconds: number) => {
    for (let second = 0; second < seconds; second++) {
      TypingSender.typing(channelId);
      vi.advanceTimersByTime(1000);
    }
  };
  typeFor(1);
  TypingSender.clear(channelId);
  vi.advanceTimersByTime(5000);
  expect(request).not.toHaveBeenCalled();
  typeFor(20);
  expect(request).toHaveBeenCalledTimes(3);
  TypingSender.clear(channelId);
  request.mockRestore();
});
