import { when } from "mobx";
import type { ReactNode } from "react";
import { type ToastData, ToastStore } from "./ToastStore";

/** Shows a notice, and removes it as soon as `isSettled` returns true. */
export function showNoticeUntil(isSettled: () => boolean, children: ReactNode, type: ToastData["type"] = "info"): void {
  const notice = ToastStore.createToast({ type, children, timeout: 5000 });
  void when(
    () => ToastStore.currentToast?.id !== notice || isSettled(),
    () => ToastStore.destroyToast(notice),
  );
}
