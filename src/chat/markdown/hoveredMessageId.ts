import { observable, runInAction } from "mobx";
import { useEffect } from "react";
import type { Id } from "@/core/wire/common";

/** The message under the pointer. Its emoji are animated even if the user has turned animation off. */
export const hoveredMessageId = observable.box<Id | undefined>();

export function useHoveredMessage(messageId: Id | undefined): void {
  useEffect(() => {
    if (!messageId) return;
    runInAction(() => hoveredMessageId.set(messageId));
    return () => runInAction(() => hoveredMessageId.set(undefined));
  }, [messageId]);
}
