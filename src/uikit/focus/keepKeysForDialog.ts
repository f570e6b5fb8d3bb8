import { RouterSync } from "@/router/RouterSync";
import { afterPaint } from "../util/afterPaint";
import { isWritingText } from "./strayTyping";
import { beginTypeAhead, takeTypeAhead } from "./typeAhead";

/**
 * What is typed for a dialog that still loads, such as a note or a password, must not get into the channel behind.
 * Returns what gives it to the dialog's field, if it has one.
 */
export function keepKeysForDialog(): () => void {
  // It opens by itself, and the user writes on.
  if (isWritingText()) return () => {};
  beginTypeAhead(RouterSync.channelId, "");
  return () =>
    void afterPaint(() => {
      const typed = takeTypeAhead("");
      if (typed && document.activeElement?.matches('[role="dialog"] :is(input, textarea)'))
        document.execCommand("insertText", false, typed);
    });
}
