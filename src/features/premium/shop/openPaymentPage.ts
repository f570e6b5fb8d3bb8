import { t } from "@lingui/core/macro";
import { openExternalUrl } from "@/core/shell/NativeUtils";
import { isDesktopShell } from "@/core/shell/platformFlags";
import { openConfirm } from "@/uikit/modals/dialogs";

/** Browsers block a new tab once the click is too long ago; a button in a dialog then brings a fresh one. */
export async function openPaymentPage(url: string, { confirmFirst = false } = {}): Promise<void> {
  const wouldBeBlocked = !isDesktopShell && navigator.userActivation?.isActive === false;
  if (!confirmFirst && !wouldBeBlocked) return openExternalUrl(url);
  await openConfirm({
    title: t`Complete Payment`,
    description: t`You are now navigating to the payment page. Return to Nembra once you've completed it!`,
    primaryText: t`OK`,
    primaryVariant: "primary",
    onPrimary: () => openExternalUrl(url),
  });
}
