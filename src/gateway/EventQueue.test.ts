import { autorun, observable } from "mobx";
import { afterEach, expect, test, vi } from "vitest";
import { EventQueue } from "./EventQueue";

afterEach(() => vi.unstubAllGlobals());

test("the events of one frame are applied in order and in one batch, even if a listener throws", () => {
  const frames: (() => void)[] = [];
  vi.stubGlobal("document", { visibilityState: "visible", addEventListener: () => {} });
  vi.stubGlobal("requestAnimationFrame", (callback: () => void) => frames.push(callback));
  vi.stubGlobal("cancelAnimationFrame", () => {});
  const heard = observable<string>([]);
  const seen: string[] = [];
  const stop = autorun(() => void seen.push(heard.join()));

  const queue = new EventQueue();
  queue.push("RECENT_MENTION_DELETE", { message_id: "1" });
  queue.open({
    RECENT_MENTION_DELETE: [
      () => {
        throw new Error("Something is wrong with this store");
      },
      ({ message_id }) => heard.push(message_id),
    ],
  });
  queue.push("RECENT_MENTION_DELETE", { message_id: "2" });
  queue.push("RECENT_MENTION_DELETE", { message_id: "3" });
  expect(seen).toEqual(["", "1"]);
  frames.at(-1)!();
  expect(seen).toEqual(["", "1", "1,2,3"]);
  stop();
});
