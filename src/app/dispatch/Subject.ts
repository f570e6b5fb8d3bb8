import type { Id } from "@/core/wire/common";
import type { EventTable } from "@/gateway/events";

/** One topic's event listeners and stores. */
export interface Subject {
  /** The topic's stores that hold an account's data. They are emptied when the account changes. */
  accountStores: readonly { reset(): void }[];
  /** The topic's stores that keep an account's data on the device after a switch, until the account signs out. */
  deviceStores?: readonly { forgetAccount(userId: Id): void }[];
  events: EventTable;
}
