import { ToastStore } from "@/uikit/toasts/ToastStore";

/** A text as long as the longest labels in some languages. */
export const LONG_TEXT =
  "A text that goes on and on, with more words than any control has room for, and then a few more after those, to be sure";

/** Returns a handler that only shows a toast, for samples. */
export const toastHandler = (text: string) => () => void ToastStore.createToast({ type: "success", children: text });
