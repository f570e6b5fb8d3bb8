import { Routes } from "@/router/Routes";
import { blockTyping } from "@/uikit/focus/blockTyping";

/** The link that was pressed last. */
let latest: URL | undefined;

/** Calls `navigate` after a press on a link. If much of the page changes, it runs in a separate task. */
export function runLinkNavigation(url: URL, navigate: () => void): void {
  latest = url;
  // Opening the private conversations replaces sidebar and page, which takes too long for the task of the press. The
  // separate task still runs before the next frame.
  const isLarge = Routes.isDMRoute(url.pathname) && !Routes.isDMRoute(location.pathname);
  if (!isLarge || !globalThis.scheduler) navigate();
  else {
    const unblock = blockTyping();
    const run = () => {
      // On a slow device, another link may have been pressed meanwhile.
      if (url === latest) navigate();
      unblock();
    };
    void scheduler.postTask(run, { priority: "user-blocking" });
  }
}
