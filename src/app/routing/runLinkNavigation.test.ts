// @vitest-environment happy-dom
import { expect, onTestFinished, test, vi } from "vitest";
import { runLinkNavigation } from "./runLinkNavigation";

test("when two links are pressed before the page changes, the second one opens", async () => {
  vi.stubGlobal("scheduler", { postTask: (run: () => void) => Promise.resolve().then(run) });
  onTestFinished(() => void vi.unstubAllGlobals());
  const opened: string[] = [];
  for (const path of ["/channels/@me", "/channels/@me/1"])
    runLinkNavigation(new URL(path, location.href), () => opened.push(path));
  await Promise.resolve();
  expect(opened).toEqual(["/channels/@me/1"]);
});
