import { ToastStore } from "@/uikit/toasts/ToastStore";

/** As some languages have them. */
export const LONG_TEXT =
  "A text that goes on and on, with more words than any control has room for, and then a few more after those, to be sure";

/** What a sample does in place of anything real. */
export const say = (text: string) => () => void ToastStore.createToast({ type: "success", children: text });
