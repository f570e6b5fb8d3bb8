import { t } from "@lingui/core/macro";
import { when } from "mobx";
import { storageAccount } from "@/core/storage/persistStore";
import { getStrayText } from "@/uikit/focus/strayTyping";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import { copyToClipboard } from "@/uikit/util/copyToClipboard";

const TIME_TO_READ = 5000;
const TIME_TO_COPY = 15_000;

/** Says why something that was being written has lost its place, and offers the text for copying, if there is any. */
export function offerText(reason: string, text: string): void {
  const account = storageAccount.get();
  const toast = ToastStore.createToast({
    type: "info",
    children: text ? t`${reason} Press here to copy what you were writing.` : reason,
    timeout: text ? TIME_TO_COPY : TIME_TO_READ,
    onClick: text ? () => void copyToClipboard((text + getStrayText()).trimEnd()) : undefined,
    // It is none of the next account's business.
    onClose: when(
      () => storageAccount.get() !== account,
      () => ToastStore.destroyToast(toast),
    ),
  });
}
