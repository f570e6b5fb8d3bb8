import { t } from "@lingui/core/macro";
import { openExternalUrl } from "@/core/shell/NativeUtils";
import { isDesktopShell } from "@/core/shell/platformFlags";
import { openConfirm } from "@/uikit/modals/dialogs";

/** Opens the payment page. Browsers block new tabs too long after a click, so a dialog then asks for another click. */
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
