import type { useCheckoutActions } from "./useCheckoutActions";
import type { usePremiumData } from "./usePremiumData";

/** The state that all purchase controls of a screen share. */
export interface Shop extends ReturnType<typeof usePremiumData>, ReturnType<typeof useCheckoutActions> {
  /** Whether the user must claim their account before they can buy anything. */
  purchaseDisabled: boolean;
}
