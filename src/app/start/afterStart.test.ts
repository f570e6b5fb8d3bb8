import { afterEach, expect, test, vi } from "vitest";
import { findNewBuild } from "@/core/shell/findNewBuild";
import { loadWithRetries } from "./afterStart";

vi.mock("@/core/shell/findNewBuild");
afterEach(() => vi.useRealTimers());

test("loading a service is retried until it succeeds or a new release has removed its file", async () => {
  vi.useFakeTimers();
  vi.spyOn(console, "warn").mockImplementation(() => {});
  const load = vi.fn().mockRejectedValue(new Error("No connection"));
  const module = loadWithRetries(load);
  await vi.advanceTimersByTimeAsync(600_000);
  expect(load.mock.calls.length).toBeGreaterThan(9);
  expect(load.mock.calls.length).toBeLessThan(20);
  load.mockResolvedValue("the service");
  await vi.advanceTimersByTimeAsync(60_000);
  expect(await module).toBe("the service");

  vi.mocked(findNewBuild).mockResolvedValue({ sha: "next", buildNumber: 2 });
  load.mockRejectedValue(new Error("Gone"));
  await expect(loadWithRetries(load)).rejects.toThrow("Gone");
});
