import { RuntimeConfigStore } from "@/core/instance/RuntimeConfigStore";
import { modal } from "@/uikit/modals/opener";

const openModal = modal(() => import("@/features/premium/PremiumModal"), { key: "premium" });

/** Self-hosted instances sell nothing. Every offer of Orvanite asks this first. */
export const isPremiumUpsellAllowed = (): boolean => !RuntimeConfigStore.isSelfHosted();

/** Shows what Orvanite offers. */
export function openPremiumModal({ defaultGiftMode = false } = {}): void {
  if (isPremiumUpsellAllowed()) void openModal({ defaultGiftMode });
}
