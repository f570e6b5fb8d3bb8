import type { EventTable } from "@/gateway/events";
import { accountStores } from "./accountStores";

/** Who hears which event, in which order. What a store does with it stands in the store. */
export const eventTable: EventTable = {
  SIGNED_OUT: accountStores.map((store) => () => store.reset()),
};
