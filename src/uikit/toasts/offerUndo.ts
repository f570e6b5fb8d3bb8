import { t } from "@lingui/core/macro";
import { when } from "mobx";
import { currentUserId } from "@/core/window/currentUserId";
import { ToastStore } from "./ToastStore";

const TIME_TO_UNDO = 8000;

let toast = "";
let removals: (readonly [undo: () => void, text: string])[] = [];

/**
 * After a small thing was removed without a question: says so, and lets the user take it back. Of several in a row the
 * last one comes first, as a double click may remove two.
 */
export function offerUndo(undo: () => void, text = t`Removed. Press here to undo.`): void {
  if (ToastStore.currentToast?.id !== toast) removals = [];
  removals.push([undo, text]);
  show();
}

function show(): void {
  const userId = currentUserId.get();
  const withdraw = () => ToastStore.destroyToast(toast);
  const [undo, text] = removals.at(-1)!;
  toast = ToastStore.createToast({
    type: "success",
    children: text,
    timeout: TIME_TO_UNDO,
    onClick() {
      withdraw();
      removals.pop();
      if (removals.length) show();
      undo();
    },
    // Another account has nothing to take back.
    onClose: when(() => currentUserId.get() !== userId, withdraw),
  });
}
