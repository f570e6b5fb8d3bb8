// @vitest-environment happy-dom
import { expect, onTestFinished, test, vi } from "vitest";
import { changePage } from "./changePage";

test("of two links that are pressed before the page has changed, the second one counts", async () => {
  vi.stubGlobal("scheduler", { postTask: (run: () => void) => Promise.resolve().then(run) });
  onTestFinished(() => void vi.unstubAllGlobals());
  const opened: string[] = [];
  for (const path of ["/channels/@me", "/channels/@me/1"])
    changePage(new URL(path, location.href), () => opened.push(path));
  await Promise.resolve();
  expect(opened).toEqual(["/channels/@me/1"]);
});
