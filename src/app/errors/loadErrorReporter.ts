import { onReactionError } from "mobx";
import { PublicEnv } from "@/core/instance/PublicEnv";

/**
 * Loads the reporter if the build has an address for it. Errors thrown before it has loaded are reported afterwards.
 * Returns a function that reports an error the program has caught.
 */
export function loadErrorReporter(): (error: unknown) => void {
  if (!PublicEnv.PUBLIC_SENTRY_DSN && !PublicEnv.PUBLIC_SENTRY_PROJECT_ID) return () => {};
  const waiting = new AbortController();
  const reporter = import("./errorReporter").then(({ startErrorReporter }) => {
    waiting.abort();
    return startErrorReporter();
  });
  const report = (error: unknown) =>
    void reporter.then(
      (send) => send(error),
      () => waiting.abort(),
    );
  addEventListener("error", ({ error }) => error && report(error), { signal: waiting.signal });
  addEventListener("unhandledrejection", ({ reason }) => report(reason), { signal: waiting.signal });
  onReactionError(report);
  return report;
}
