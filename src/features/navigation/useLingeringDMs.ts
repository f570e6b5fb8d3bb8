import { useEffect, useState } from "react";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";

const LINGER_MS = 750;

/** The unread conversations, and for a moment those just read: nothing vanishes from under the pointer. */
export function useLingeringDMs(unread: readonly ChannelRecord[]): readonly ChannelRecord[] {
  const [shown, setShown] = useState(unread);
  const key = unread.map((channel) => channel.id).join();

  // biome-ignore lint/correctness/useExhaustiveDependencies: the key stands for the list, which is new each time
  useEffect(() => {
    const isUnread = new Set(unread.map((channel) => channel.id));
    setShown((before) => [...unread, ...before.filter((channel) => !isUnread.has(channel.id))]);
    const timer = setTimeout(() => setShown(unread), LINGER_MS);
    return () => clearTimeout(timer);
  }, [key]);

  return shown;
}
