import { plural } from "@lingui/core/macro";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import type { Editor } from "../editor/Editor";
import { getMaxMessageLength } from "../editor/getMaxMessageLength";

/** Whether the text fits into a message. If not, the user is told by how much. */
export function checkLength(editor: Editor): boolean {
  const excess = editor.text.length - getMaxMessageLength();
  if (excess <= 0) return true;
  ToastStore.error(
    plural(excess, {
      one: "Message is too long. Take out # character.",
      other: "Message is too long. Take out # characters.",
    }),
  );
  return false;
}
