import type { HistoryAdapter } from "@/router/history";

const MARK = { layers: true };

/**
 * Makes the browser's Back close the top overlay: while one is open, the history holds an extra entry with the same
 * URL. The entry is never popped, which could undo a simultaneous navigation; it is skipped later, in either direction.
 */
export function createBackEntry(history: HistoryAdapter, closeTopLayer: () => void) {
  const isOnEntry = () => (history.getLocation().state as Partial<typeof MARK> | null)?.layers === true;
  let isWanted = false;
  let isPassing = false;
  let last = { href: history.location.href, isOnEntry: isOnEntry() };

  function add() {
    if (!isOnEntry()) history.push(history.location, MARK);
  }

  function goBack(isStillPassing: boolean) {
    isPassing = isStillPassing;
    history.back();
  }

  history.listen(({ url }) => {
    const now = { href: url.href, isOnEntry: isOnEntry() };
    const isBack = last.isOnEntry && !now.isOnEntry && last.href === now.href && !isPassing;
    const isForward = !last.isOnEntry && now.isOnEntry && last.href === now.href;
    last = now;
    isPassing = false;
    if (isBack && isWanted) {
      closeTopLayer();
      // Overlays that are still open need the entry again.
      setTimeout(() => isWanted && add());
    } else if (isBack) {
      goBack(false);
    } else if (isForward && !isWanted) {
      history.go(1);
    } else if (now.isOnEntry && !isWanted) {
      goBack(true);
    }
  });

  return {
    setWanted(isWantedNow: boolean) {
      isWanted = isWantedNow;
      if (isWanted) add();
    },
  };
}
