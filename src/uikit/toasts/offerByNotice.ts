import type { ReactNode } from "react";
import { ToastStore } from "./ToastStore";

const TIME_TO_PRESS = 15_000;

/** For what must not interrupt somebody who writes. Resolves with whether they press the notice. */
export function offerByNotice(text: ReactNode): Promise<boolean> {
  return new Promise((resolve) => {
    const toast = ToastStore.createToast({
      type: "info",
      children: text,
      timeout: TIME_TO_PRESS,
      onClick() {
        resolve(true);
        ToastStore.destroyToast(toast);
      },
      onClose: () => resolve(false),
    });
  });
}
