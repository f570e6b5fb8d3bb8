import { useEffect, useReducer } from "react";
import type { Id } from "@/core/wire/common";
import { SlowmodeStore } from "@/stores/drafts/SlowmodeStore";

/** The wait before the next message in a slow channel, in milliseconds; it counts down while an observer shows it. */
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
