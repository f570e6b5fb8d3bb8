import { t } from "@lingui/core/macro";
import { apiPath } from "@/core/api/Endpoints";
import { isNotFound } from "@/core/http/FetchedEntries";
import { getApiErrorCode } from "@/core/http/HTTPResponseError";
import { HttpClient } from "@/core/http/HttpClient";
import { isAbortError } from "@/core/http/httpTransport";
import { loggedRequests } from "@/core/http/loggedRequests";
import { openAlert } from "@/uikit/modals/dialogs";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import { GiftStore } from "./GiftStore";

const request = loggedRequests("Gifts");

/** Redeems a gift and shows the result. A failure is also rethrown. */
export async function redeemGift(code: string): Promise<void> {
  try {
    await request("redeem gift", HttpClient.post(apiPath`/gifts/${code}/redeem`));
  } catch (error) {
    if (isAbortError(error)) throw error;
    const reason = getApiErrorCode(error);
    if (reason === "GIFT_CODE_ALREADY_REDEEMED") GiftStore.markAsRedeemed(code);
    else if (reason === "UNKNOWN_GIFT_CODE" || isNotFound(error)) GiftStore.markAsInvalid(code);
    void openAlert(describeGiftRefusal(error));
    throw error;
  }
  GiftStore.markAsRedeemed(code);
  ToastStore.success(t`Gift redeemed successfully!`);
}

export function describeGiftRefusal(error: unknown) {
  switch (getApiErrorCode(error)) {
    case "CANNOT_REDEEM_ORVANITE_WITH_LUMENARY":
      return {
        title: t`Cannot Redeem Gift`,
        message: t`You cannot redeem Orvanite gift codes while you have Lumenary premium.`,
      };
    case "UNKNOWN_GIFT_CODE":
      return { title: t`Invalid Gift Code`, message: t`This gift code is invalid or has already been redeemed.` };
    case "GIFT_CODE_ALREADY_REDEEMED":
      return { title: t`Gift Already Redeemed`, message: t`This gift code has already been redeemed.` };
  }
  return isNotFound(error)
    ? { title: t`Gift Not Found`, message: t`This gift code could not be found.` }
    : { title: t`Failed to Redeem Gift`, message: t`We couldn't redeem this gift code. Please try again.` };
}
