import { useEffect, useRef } from "react";
import type { Id } from "@/core/wire/common";
import { MemberListSubscription } from "./MemberListSubscription";
import { getSubscribedRange } from "./memberRows";

/** Subscribes to a channel's member list while mounted. Returns the function to call with the visible rows. */
export function useMemberListSubscription(guildId: Id, channelId: Id): (first: number, last: number) => void {
  const subscription = useRef<MemberListSubscription>(undefined);
  useEffect(() => {
    const current = new MemberListSubscription(guildId, channelId);
    subscription.current = current;
    return () => current.dispose();
  }, [guildId, channelId]);
  return (first, last) => subscription.current?.setRange(getSubscribedRange(first, last));
}
