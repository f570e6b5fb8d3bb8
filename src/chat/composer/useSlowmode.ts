import { useEffect, useReducer } from "react";
import type { Id } from "@/core/wire/common";
import { SlowmodeStore } from "@/stores/drafts/SlowmodeStore";

/**
 * Returns how long the user must wait before the next message, in milliseconds. Renders the component every second
 * while that counts down. Call it in an observer.
 */
export function useSlowmode(channelId: Id) {
  const [, countDown] = useReducer((count: number) => count + 1, 0);
  const slowmodeRemaining = SlowmodeStore.getRemaining(channelId);

  useEffect(() => {
    if (slowmodeRemaining === 0) return;
    const timer = setTimeout(countDown, slowmodeRemaining % 1000 || 1000);
    return () => clearTimeout(timer);
  });

  return {
    isSlowmodeActive: slowmodeRemaining > 0,
    slowmodeRemaining,
    canBypass: SlowmodeStore.canBypass(channelId),
  };
}
