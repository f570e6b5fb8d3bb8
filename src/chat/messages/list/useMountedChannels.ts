import { useEffect, useState } from "react";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { afterPaint } from "@/uikit/util/afterPaint";

interface Visit {
  key: number;
  channel: ChannelRecord;
  isOver: boolean;
}

/**
 * Returns the open channel and, until its first paint, also the previous one. Unmounting the hundreds of rows of the
 * previous channel takes so long that it would delay this paint.
 */
export function useMountedChannels(channel: ChannelRecord): Visit[] {
  const [last, setLast] = useState({ key: 0, channel, former: null as ChannelRecord | null });
  if (last.channel.id !== channel.id) setLast({ key: last.key + 1, channel, former: last.channel });

  useEffect(() => {
    if (last.former) return afterPaint(() => setLast((now) => (now === last ? { ...last, former: null } : now)));
  }, [last]);

  const current = { key: last.key, channel, isOver: false };
  return last.former ? [{ key: last.key - 1, channel: last.former, isOver: true }, current] : [current];
}
