import { useEffect, useRef, useState } from "react";
import type { Id } from "@/core/wire/common";

const LINGER_MS = 750;

/** Returns the unread conversations, and for `LINGER_MS` those just read, so that none vanishes under the pointer. */
export function useLingeringDMs(unreadIds: readonly Id[]): Id[] {
  const [keptIds, setKeptIds] = useState(unreadIds);
  const timers = useRef(new Map<Id, ReturnType<typeof setTimeout>>()).current;
  const shownIds = [...new Set([...unreadIds, ...keptIds])];
  if (shownIds.join() !== keptIds.join()) setKeptIds(shownIds);

  useEffect(() => {
    for (const id of shownIds) {
      if (unreadIds.includes(id)) {
        clearTimeout(timers.get(id));
        timers.delete(id);
      } else if (!timers.has(id)) {
        const remove = () => {
          timers.delete(id);
          setKeptIds((ids) => ids.filter((other) => other !== id));
        };
        timers.set(id, setTimeout(remove, LINGER_MS));
      }
    }
  });
  useEffect(() => () => timers.forEach(clearTimeout), [timers]);

  return shownIds;
}
