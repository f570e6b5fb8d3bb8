import { when } from "mobx";
import { WindowStore } from "@/core/window/WindowStore";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import { tellUntil } from "@/uikit/toasts/tellUntil";

/** A longer timer would end at once. */
const MAX_TIMEOUT_MS = 2 ** 31 - 1;

/** The notice stays until the user is back: they would go on talking here, and not know who hears it. */
export async function tellUntilSeen(type: "info" | "error", children: string, isTrue: () => boolean): Promise<void> {
  const notice = ToastStore.createToast({ type, children, timeout: MAX_TIMEOUT_MS });
  await when(() => WindowStore.isWatched || !isTrue());
  ToastStore.destroyToast(notice);
  if (isTrue()) tellUntil(() => !isTrue(), children, type);
}
