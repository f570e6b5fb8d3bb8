import { t } from "@lingui/core/macro";
import { useEffect, useRef } from "react";
import { getApiErrorCode } from "@/core/http/HTTPResponseError";
import { isAbortError } from "@/core/http/httpTransport";
import { Logger } from "@/core/util/Logger";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import type { CheckoutPlan, PremiumOffer } from "@/stores/premium/premiumActions";
import { createCheckoutSession } from "@/stores/premium/premiumActions";
import { useBusy } from "@/uikit/hooks/useBusy";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import { openPaymentPage } from "./openPaymentPage";
import type { usePremiumData } from "./usePremiumData";

const log = new Logger("useCheckoutActions");

function findRefusal(plan: CheckoutPlan, priceIds: PremiumOffer | null, isGiftSubscription: boolean) {
  if (isGiftSubscription && (plan === "monthly" || plan === "yearly")) {
    return t`You're currently on a gift subscription. It won't renew. You can redeem more gift codes to extend it, or upgrade to Lumenary now. Recurring subscriptions can be started after your gift time ends.`;
  }
  if (!priceIds) return t`Please wait for pricing information to load.`;
  return priceIds[plan] ? undefined : t`This plan is not available at the moment. Please contact support.`;
}

export function useCheckoutActions(
  { priceIds, slotsError, retry }: ReturnType<typeof usePremiumData>,
  isGiftSubscription: boolean,
) {
  const [loadingCheckout, run] = useBusy();
  const isShown = useRef(true);
  useEffect(() => {
    isShown.current = true;
    return () => {
      isShown.current = false;
    };
  }, []);

  async function checkOut(plan: CheckoutPlan): Promise<void> {
    log.info("Plan selected", { plan, isGiftSubscription });
    const refusal = findRefusal(plan, priceIds, isGiftSubscription);
    if (refusal) ToastStore.error(refusal);
    // Retries here, because nothing else loads the prices again after a failure.
    if (slotsError) retry();
    if (refusal || !priceIds) return;

    try {
      const url = await createCheckoutSession(priceIds[plan], plan.startsWith("gift"));
      if (!isShown.current) return;
      await openPaymentPage(url, { confirmFirst: MobileLayoutStore.enabled });
    } catch (error) {
      if (isAbortError(error)) return;
      ToastStore.error(
        getApiErrorCode(error) === "PREMIUM_PURCHASE_BLOCKED"
          ? t`You're already Lifetime. Starting a new subscription isn't allowed. You can still buy gifts for others.`
          : t`Failed to start checkout. Please try again.`,
      );
    }
  }
  return { loadingCheckout, handleSelectPlan: (plan: CheckoutPlan) => run(() => checkOut(plan)) };
}
