import { useLayoutEffect, useState } from "react";

/** Characters of markup on the whole page: about 250 ordinary formulas, or 40,000 nodes. */
const MAX_SHOWN = 1_500_000;

let shown = 0;
let isRetryDue = false;
const waiting = new Set<() => void>();

function retryWaiting() {
  isRetryDue = false;
  for (const claim of waiting) claim();
}

/**
 * Returns whether the page has room for a formula of this size, now or once others are removed. The size of each
 * formula is also limited, but a channel full of the largest ones would still freeze the page.
 */
export function useMathBudget(size: number): boolean {
  const [hasRoom, setHasRoom] = useState(false);
  useLayoutEffect(() => {
    if (!size) return;
    const claim = () => {
      if (shown + size > MAX_SHOWN) return;
      waiting.delete(claim);
      shown += size;
      setHasRoom(true);
    };
    waiting.add(claim);
    claim();
    return () => {
      if (waiting.delete(claim)) return;
      shown -= size;
      setHasRoom(false);
      if (!isRetryDue) queueMicrotask(retryWaiting);
      isRetryDue = true;
    };
  }, [size]);
  return hasRoom;
}
