import { plural } from "@lingui/core/macro";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import { getMaxMessageLength } from "../editor/getMaxMessageLength";

/** Returns whether a text of this length fits into a message. If not, a toast says by how much it is too long. */
export function checkLength(length: number): boolean {
  const excess = length - getMaxMessageLength();
  if (excess <= 0) return true;
  ToastStore.error(
    plural(excess, {
      one: "Message is too long. Take out # character.",
      other: "Message is too long. Take out # characters.",
    }),
  );
  return false;
}
