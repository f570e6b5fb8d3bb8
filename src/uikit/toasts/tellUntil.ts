import { when } from "mobx";
import { ToastStore } from "./ToastStore";

/** A notice that goes at once when something contradicts it. */
export function tellUntil(isContradicted: () => boolean, children: string): void {
  const notice = ToastStore.createToast({ type: "info", children, timeout: 5000, onClose: () => stopWatching() });
  const stopWatching = when(isContradicted, () => ToastStore.destroyToast(notice));
}
