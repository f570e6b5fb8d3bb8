import { t } from "@lingui/core/macro";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { afterPaint } from "../util/afterPaint";
import { cancelPendingOpenings } from "../util/loadComponent";
import { catchTyping } from "./catchTyping";
import { isWritingText, stopWriting } from "./strayTyping";

/** The field of the newest opening. */
let newest: HTMLElement | undefined;

/**
 * What is typed for a dialog, popout or menu that still loads, such as a note or a search, must not get into the channel
 * behind. Returns what to call when it has loaded, just before it shows: the field that takes the focus gets the text.
 */
export function keepTypingForOverlay(): (isLoaded: boolean) => boolean {
  // It opens by itself while the user writes on, or the keyboard of a phone would come up.
  if (isWritingText() || MobileLayoutStore.enabled) return () => true;
  const { field, getText, release } = catchTyping(t`Loading`, (press) => {
    if (!press) cancelPendingOpenings();
    release();
  });
  newest = field;

  /** Only once: the focus may move on between the overlay's own fields. */
  let isTaken = false;
  function handOver(): void {
    const { activeElement } = document;
    if (isTaken || !activeElement?.matches(".overlay-root :is(input, textarea)")) return;
    isTaken = true;
    // An Enter at the end was to confirm it, which is better seen first.
    const typed = getText().trimEnd();
    if (!typed) return;
    document.execCommand("insertText", false, activeElement.matches("input") ? typed.replace(/\n+/g, " ") : typed);
  }

  return (isLoaded) => {
    // Whoever has gone on to write elsewhere doesn't want it any more.
    if (!field.isConnected) return newest?.isConnected || !isWritingText();
    if (!isLoaded) {
      release(true);
      return false;
    }
    // What opens now is meant to take the text.
    stopWriting();
    // No key can come between: what opens takes the focus while it is drawn.
    field.onblur = () => queueMicrotask(handOver);
    afterPaint(() => {
      handOver();
      field.onblur = null;
      release();
    });
    return true;
  };
}
