import { plural } from "@lingui/core/macro";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import { getMaxMessageLength } from "../editor/getMaxMessageLength";

/** Whether a text of this length fits into a message. If not, the user is told by how much. */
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
