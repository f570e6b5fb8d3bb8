import { t } from "@lingui/core/macro";
import { isNativeMobile, openExternalUrl } from "@/core/shell/NativeUtils";
import { isDesktopShell, isSafari } from "@/core/shell/platformFlags";
import { openConfirm } from "@/uikit/modals/dialogs";

/**
 * Opens the payment page. Browsers block new tabs too long after a click, and Safari after any request, although
 * `isActive` is still true there. A dialog then asks for another click.
 */
export async function openPaymentPage(url: string, { confirmFirst = false } = {}): Promise<void> {
  const isInShell = isDesktopShell || isNativeMobile();
  const wouldBeBlocked = !isInShell && (isSafari || !navigator.userActivation.isActive);
  if (!confirmFirst && !wouldBeBlocked) return openExternalUrl(url);
  await openConfirm({
    title: t`Complete Payment`,
    description: t`You are now navigating to the payment page. Return to Nembra once you've completed it!`,
    primaryText: t`OK`,
    primaryVariant: "primary",
    onPrimary: () => openExternalUrl(url),
  });
}
