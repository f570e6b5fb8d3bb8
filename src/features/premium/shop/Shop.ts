import type { useCheckoutActions } from "./useCheckoutActions";
import type { usePremiumData } from "./usePremiumData";

/** What every purchase control of one screen shares. */
export interface Shop extends ReturnType<typeof usePremiumData>, ReturnType<typeof useCheckoutActions> {
  /** The account has to be claimed first. */
  purchaseDisabled: boolean;
}
