import { action, observable } from "mobx";
import type { Id } from "@/core/wire/common";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";

/** The conversation of the incoming call that the developer options simulate. It exists only in this window. */
export const mockCall = observable.box<ChannelRecord | null>(null, { deep: false });

/** Ends the mock call if it is in this channel, and returns whether it was. */
export const dismissMockCall = action((channelId: Id): boolean => {
  const isMock = mockCall.get()?.id === channelId;
  if (isMock) mockCall.set(null);
  return isMock;
});
