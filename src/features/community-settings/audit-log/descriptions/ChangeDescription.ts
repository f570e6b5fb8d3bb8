import type { ReactElement, ReactNode } from "react";
import type { Id } from "@/core/wire/common";
import type { AuditLogChange } from "../fetchAuditLog";

export interface ChangeContext extends AuditLogChange {
  guildId: Id;
  /** The old and the new value in bold. */
  previous: ReactNode;
  value: ReactNode;
  /** The new value in bold. An id of a known user, channel or role is replaced by the name. */
  name: ReactNode;
}

export type Sentence = ReactElement | string | false | null | undefined;

/** A function for each change key that returns the sentence to list. Changes without a sentence aren't listed. */
export type ChangeDescriptions = Record<string, (change: ChangeContext) => Sentence>;

/** Returns the item whose index is `value`, if that is a number. */
export const pickByNumber = <Item>(value: unknown, items: Item[]) =>
  typeof value === "number" ? items[value] : undefined;
