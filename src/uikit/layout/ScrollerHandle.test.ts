import { afterEach, expect, test, vi } from "vitest";
import { ScrollerHandle } from "./ScrollerHandle";
import { UserScrollTracker } from "./UserScrollTracker";

afterEach(() => vi.unstubAllGlobals());

function start(framesPerSecond: number) {
  const frames: FrameRequestCallback[] = [];
  vi.stubGlobal("requestAnimationFrame", (frame: FrameRequestCallback) => frames.push(frame));
  vi.stubGlobal("cancelAnimationFrame", () => {});
  const node = { scrollTop: 0, scrollHeight: 5000, offsetHeight: 500 };
  const handle = new ScrollerHandle("vertical");
  handle.setNode(node as HTMLElement);
  vi.stubGlobal("window", new EventTarget());
  let now = performance.now();
  /** Returns whether a frame was requested. */
  function drawFrame() {
    const frame = frames.shift();
    now += 1000 / framesPerSecond;
    frame?.(now);
    return frame !== undefined;
  }
  return { node, handle, drawFrame };
}

test.each([120, 60, 30, 10])("at %d fps, animated scrolling reaches its target and never reverses", (rate) => {
  const { node, handle, drawFrame } = start(rate);
  const way: number[] = [];
  handle.scrollTo({ to: 2000, animate: true });
  while (drawFrame()) way.push(node.scrollTop);
  expect(way.length).toBeGreaterThan(5);
  expect(way).toEqual(way.toSorted((a, b) => a - b));
  expect(way.at(-1)).toBe(2000);
});

test.each([
  ["continues when rows are added above", false, 4550],
  ["stops where the user has scrolled meanwhile", true, 5000],
])("a step of one page %s", (_, isByUser, end) => {
  const { node, handle, drawFrame } = start(60);
  const list = new EventTarget() as HTMLElement;
  const userScroll = new UserScrollTracker();
  userScroll.watch(list, new AbortController().signal);
  node.scrollTop = 4500;
  handle.scrollPageUp({ animate: true, userScroll });
  drawFrame();
  node.scrollHeight += 500;
  node.scrollTop = isByUser ? 5000 : node.scrollTop + 500;
  if (isByUser) list.dispatchEvent(new Event("wheel"));
  while (drawFrame());
  expect(node.scrollTop).toBeCloseTo(end);
});
