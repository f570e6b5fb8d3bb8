import { afterEach, expect, test, vi } from "vitest";
import { ScrollerHandle } from "./ScrollerHandle";

afterEach(() => vi.unstubAllGlobals());

test.each([120, 60, 30, 10])("at %d frames a second, scrolling glides to its target and never turns round", (rate) => {
  const frames: FrameRequestCallback[] = [];
  vi.stubGlobal("requestAnimationFrame", (frame: FrameRequestCallback) => frames.push(frame));
  vi.stubGlobal("cancelAnimationFrame", () => {});
  vi.stubGlobal("matchMedia", () => ({ matches: false }));
  const node = { scrollTop: 0, scrollHeight: 5000, offsetHeight: 500 };
  const handle = new ScrollerHandle("vertical");
  handle.setNode(node as HTMLElement);

  const way: number[] = [];
  handle.scrollTo({ to: 2000, animate: true });
  for (let now = performance.now(); frames.length > 0; way.push(node.scrollTop)) {
    now += 1000 / rate;
    frames.shift()!(now);
  }
  expect(way.length).toBeGreaterThan(5);
  expect(way).toEqual(way.toSorted((a, b) => a - b));
  expect(way.at(-1)).toBe(2000);
});
