import { RuntimeConfigStore } from "@/core/instance/RuntimeConfigStore";
import { modal } from "@/uikit/modals/opener";

const openModal = modal(() => import("@/features/premium/PremiumModal"), { key: "premium" });

/**
 * Returns whether Orvanite, the paid subscription, may be offered. Check this before each offer: self-hosted instances
 * sell nothing.
 */
export const isPremiumUpsellAllowed = (): boolean => !RuntimeConfigStore.isSelfHosted();

/** Opens the dialog that offers Orvanite, the paid subscription. Does nothing on a self-hosted instance. */
export function openPremiumModal({ defaultGiftMode = false } = {}): void {
  if (isPremiumUpsellAllowed()) void openModal({ defaultGiftMode });
}
