import { useEffect, useState } from "react";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { afterPaint } from "@/uikit/util/afterPaint";

interface Visit {
  key: number;
  channel: ChannelRecord;
  isOver: boolean;
}

/**
 * The stay in a channel, and until that is painted the one before it. Taking hundreds of rows apart costs more than
 * drawing a window full of new ones, and nobody should wait for it.
 */
export function useVisits(channel: ChannelRecord): Visit[] {
  const [last, setLast] = useState({ key: 0, channel, former: null as ChannelRecord | null });
  if (last.channel.id !== channel.id) setLast({ key: last.key + 1, channel, former: last.channel });

  useEffect(() => {
    if (last.former) return afterPaint(() => setLast((now) => (now === last ? { ...last, former: null } : now)));
  }, [last]);

  const current = { key: last.key, channel, isOver: false };
  return last.former ? [{ key: last.key - 1, channel: last.former, isOver: true }, current] : [current];
}
