import { t } from "@lingui/core/macro";
import { autorun } from "mobx";
import { rememberAccount } from "@/core/window/currentUserId";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import { copyToClipboard } from "@/uikit/util/copyToClipboard";

const TIME_TO_READ = 5000;
const TIME_TO_COPY = 15_000;

/** Ends the current offer to copy a text, so that its toast doesn't come back. */
let end = () => {};

/**
 * Shows a toast with the reason why a text can't be sent or saved, and offers to copy the text, if there is any. An
 * offer that another toast replaces comes back afterwards. The offer ends once `isOver` returns true.
 */
export function offerTextCopy(reason: string, text: string, isOver = () => false): void {
  if (!text) {
    ToastStore.createToast({ type: "info", children: reason, timeout: TIME_TO_READ });
    return;
  }
  end();
  const isSameAccount = rememberAccount();
  let toast = "";
  const withdraw = () => {
    end();
    ToastStore.destroyToast(toast);
  };
  const show = () => {
    toast = ToastStore.createToast({
      type: "info",
      children: t`${reason} Press here to copy what you were writing.`,
      timeout: TIME_TO_COPY,
      onTimeout: withdraw,
      onClick() {
        end();
        void copyToClipboard(text);
      },
    });
  };
  show();
  end = autorun(() => {
    // Another account must not see the text.
    if (!isSameAccount() || isOver()) withdraw();
    else if (!ToastStore.currentToast) show();
  });
}
