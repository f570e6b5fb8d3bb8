import type { HistoryAdapter } from "@/router/history";

const MARK = { layers: true };

/** After so long, in milliseconds, there was nothing to step to, and what led to another page has closed. */
const PATIENCE = 500;

/**
 * Makes the browser's Back close the top overlay: while one is open, the history holds an extra entry with the same
 * URL. The entry is never popped, which could undo a simultaneous navigation; it is skipped later, in either direction.
 */
export function createBackEntry(history: HistoryAdapter, closeTopLayer: () => void) {
  const isOnEntry = () => (history.getLocation().state as Partial<typeof MARK> | null)?.layers === true;
  let isWanted = false;
  let last = { href: history.location.href, isOnEntry: isOnEntry() };
  /** Set while a step of our own is on its way, which browsers take a moment for. */
  let arrival: ReturnType<typeof setTimeout> | undefined;

  function add() {
    // The step would lead back from the new entry, as if the user had closed what has only just opened.
    if (arrival === undefined && !isOnEntry()) history.push(history.location, MARK);
  }

  function arrive() {
    clearTimeout(arrival);
    arrival = undefined;
    if (isWanted) add();
  }

  function skip(steps: 1 | -1) {
    clearTimeout(arrival);
    arrival = setTimeout(arrive, PATIENCE);
    history.go(steps);
  }

  history.listen(({ url, isStep }) => {
    const now = { href: url.href, isOnEntry: isOnEntry() };
    const isSameUrl = last.href === now.href;
    const isBack = last.isOnEntry && !now.isOnEntry && isSameUrl;
    const isForward = !last.isOnEntry && now.isOnEntry && isSameUrl;
    last = now;
    if (!isStep) {
      // What stays open above the new page needs an entry there.
      if (isWanted && !now.isOnEntry) setTimeout(() => isWanted && add(), PATIENCE);
      return;
    }
    const isOwnStep = arrival !== undefined;
    if (isOwnStep) arrive();
    if (isWanted) {
      if (!isBack || isOwnStep) return;
      closeTopLayer();
      // Overlays that are still open need the entry again.
      setTimeout(() => isWanted && add());
    } else if (isBack && !isOwnStep) {
      skip(-1);
    } else if (now.isOnEntry) {
      skip(isForward ? 1 : -1);
    }
  });

  return {
    setWanted(isWantedNow: boolean) {
      const wasWanted = isWanted;
      isWanted = isWantedNow;
      if (isWanted && !wasWanted) add();
    },
  };
}
