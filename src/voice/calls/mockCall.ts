import { action, observable } from "mobx";
import type { Id } from "@/core/wire/common";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";

/** The conversation of a call that a developer made ring. It exists only in this window. */
export const mockCall = observable.box<ChannelRecord | null>(null, { deep: false });

/** Ends the mock call if it is this channel's, and says whether it was. */
export const dismissMockCall = action((channelId: Id): boolean => {
  const isMock = mockCall.get()?.id === channelId;
  if (isMock) mockCall.set(null);
  return isMock;
});
