import { t } from "@lingui/core/macro";
import { getDesktopBridge } from "@/core/shell/NativeUtils";
import { Logger } from "@/core/util/Logger";
import { ToastStore } from "../toasts/ToastStore";

const log = new Logger("Clipboard");

/** Copies a text and shows a toast, with `isQuiet` only after a failure. Returns false instead of rejecting. */
export async function copyToClipboard(text: string, isQuiet = false): Promise<boolean> {
  log.debug("Copying text to clipboard");
  try {
    const bridge = getDesktopBridge();
    if (bridge?.clipboardWriteText) await bridge.clipboardWriteText(text);
    else if (navigator.clipboard) await navigator.clipboard.writeText(text);
    else copyFromField(text);
  } catch (error) {
    log.error("Failed to copy text to clipboard:", error);
    ToastStore.error(t`Failed to copy to clipboard`);
    return false;
  }
  if (!isQuiet) ToastStore.success(t`Copied to clipboard`);
  return true;
}

/** For insecure contexts, which have no `navigator.clipboard`. */
function copyFromField(text: string): void {
  const focused = document.activeElement as HTMLElement | null;
  const field = document.createElement("textarea");
  field.value = text;
  field.style.cssText = "position: fixed; opacity: 0";
  document.body.append(field);
  field.select();
  const isCopied = document.execCommand("copy");
  field.remove();
  focused?.focus({ preventScroll: true });
  if (!isCopied) throw new Error("No clipboard API available");
}
