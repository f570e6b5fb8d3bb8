import { RuntimeConfigStore } from "@/core/instance/RuntimeConfigStore";
import { openExternalUrl } from "@/core/shell/NativeUtils";

/** Self-hosted instances sell nothing. Every offer of Orvanite asks this first. */
export const isPremiumUpsellAllowed = (): boolean => !RuntimeConfigStore.isSelfHosted();

/** Leads to what Orvanite offers. */
export function openPremiumModal(): void {
  if (isPremiumUpsellAllowed()) void openExternalUrl(`${RuntimeConfigStore.marketingEndpoint}/orvanite`);
}
