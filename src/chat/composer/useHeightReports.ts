import { type RefObject, useEffect, useRef } from "react";
import type { Id } from "@/core/wire/common";
import { ComponentDispatch } from "@/uikit/util/ComponentDispatch";

/** Tells the message list when the composer grows, so that what is read stays where it is. */
export function useHeightReports(channelId: Id): RefObject<HTMLDivElement | null> {
  const frame = useRef<HTMLDivElement>(null);

  useEffect(() => {
    let last: number | null = null;
    const observer = new ResizeObserver(([entry]) => {
      const height = Math.round(entry?.borderBoxSize[0]?.blockSize ?? 0);
      const heightDelta = height - (last ?? height);
      last = height;
      if (heightDelta > 0) ComponentDispatch.dispatch("LAYOUT_RESIZED", { channelId, heightDelta });
    });
    observer.observe(frame.current!);
    return () => observer.disconnect();
  }, [channelId]);

  return frame;
}
