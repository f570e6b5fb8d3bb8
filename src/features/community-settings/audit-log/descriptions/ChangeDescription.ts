import type { ReactElement, ReactNode } from "react";
import type { Id } from "@/core/wire/common";
import type { AuditLogChange } from "../fetchAuditLog";

export interface ChangeContext extends AuditLogChange {
  guildId: Id;
  /** The old and the new value in bold. */
  previous: ReactNode;
  value: ReactNode;
  /** The new value in bold, an id as its name. */
  name: ReactNode;
}

export type Sentence = ReactElement | string | false | null | undefined;

/** A sentence for each change key. A change without one, or whose sentence is empty, is not listed. */
export type ChangeDescriptions = Record<string, (change: ChangeContext) => Sentence>;

/** The item that a numeric value stands for. */
export const pickByNumber = <Item>(value: unknown, items: Item[]) =>
  typeof value === "number" ? items[value] : undefined;
