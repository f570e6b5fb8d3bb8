import { RouterSync } from "@/router/RouterSync";
import { afterPaint } from "../util/afterPaint";
import { isWritingText } from "./strayTyping";
import { beginTypeAhead, takeTypeAhead } from "./typeAhead";

/** A popout is placed before its field takes the focus. */
const FRAMES_TO_FOCUS = 6;

/** Gives the dialog's field what was typed for it, once it has the focus. */
function handOver(frames = FRAMES_TO_FOCUS): void {
  afterPaint(() => {
    const isReady = document.activeElement?.matches('[role="dialog"] :is(input, textarea)');
    if (!isReady && frames > 1) return handOver(frames - 1);
    const typed = takeTypeAhead("");
    if (typed && isReady) document.execCommand("insertText", false, typed);
  });
}

/**
 * What is typed for a dialog that still loads, such as a note or a password, must not get into the channel behind.
 * Returns what gives it to the dialog's field, if it has one.
 */
export function keepKeysForDialog(): () => void {
  // It opens by itself, and the user writes on.
  if (isWritingText()) return () => {};
  beginTypeAhead(RouterSync.channelId, "");
  return () => handOver();
}
