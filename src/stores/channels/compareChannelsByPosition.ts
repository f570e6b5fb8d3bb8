import type { ChannelRecord } from "./ChannelRecord";

export const compareChannelsByPosition = (a: ChannelRecord, b: ChannelRecord): number =>
  a.position - b.position || (a.id < b.id ? -1 : Number(a.id > b.id));
