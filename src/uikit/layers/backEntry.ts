import type { HistoryAdapter } from "@/router/history";

const MARK = { layers: true };

/**
 * Lets the browser's Back close what lies above the page instead of leaving it: while something does, the history holds
 * an entry more, of the same address. That entry is never taken back, which could undo a navigation that comes at the
 * same moment; it is passed over when somebody goes by it later, either way.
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
      // What is left, or refused to close, needs the entry again.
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
