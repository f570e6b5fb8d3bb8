// @vitest-environment happy-dom
// @vitest-environment-options {"settings": {"handleDisabledFileLoadingAsSuccess": true}}
import { observable, reaction, runInAction } from "mobx";
import { expect, test, vi } from "vitest";
import { EventQueue } from "@/gateway/EventQueue";

test("errors of reactions and event listeners are reported once, before and after the reporter has loaded", async () => {
  const reports: string[] = [];
  vi.stubGlobal("fetch", async (_: string, { body }: { body: string }) => {
    reports.push(...[...String(body).matchAll(/"type":"Error","value":"([^"]*)"/g)].map(([, text]) => text!));
    return new Response();
  });
  vi.stubGlobal("reportError", (error: Error) => dispatchEvent(new ErrorEvent("error", { error })));
  vi.stubEnv("PUBLIC_SENTRY_DSN", "https://key@errors.example/7");
  const { loadErrorReporter } = await import("./loadErrorReporter");
  loadErrorReporter();

  const time = observable.box("");
  const fail = (place: string) => () => {
    if (time.get()) throw new Error(`${place} ${time.get()}`);
  };
  reaction(() => time.get(), fail("reaction"));
  const queue = new EventQueue();
  queue.open({ RECENT_MENTION_DELETE: [fail("listener")] });
  const expected: string[] = [];
  for (const moment of ["before", "after"]) {
    runInAction(() => time.set(moment));
    queue.push("RECENT_MENTION_DELETE", { message_id: "1" });
    expected.push(`reaction ${moment}`, `listener ${moment}`);
    await expect.poll(() => reports).toEqual(expected);
  }
});
