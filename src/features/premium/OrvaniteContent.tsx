import { t } from "@lingui/core/macro";
import { CrownIcon } from "@phosphor-icons/react/dist/csr/Crown";
import { observer } from "mobx-react-lite";
import { useRef, useState } from "react";
import { AccessibilityStore } from "@/core/settings/AccessibilityStore";
import type { UserRecord } from "@/stores/users/UserRecord";
import { OrvaniteUpsell } from "@/uikit/indicators/OrvaniteUpsell";
import { FeatureComparisonTable } from "./FeatureComparisonTable";
import { GiftInventoryBanner } from "./GiftInventoryBanner";
import styles from "./Premium.module.css";
import { BottomCTASection } from "./shop/BottomCTASection";
import { GiftSection } from "./shop/GiftSection";
import { LumenarySection } from "./shop/LumenarySection";
import { PricingSection } from "./shop/PricingSection";
import { PurchaseDisclaimer } from "./shop/PurchaseDisclaimer";
import { SectionHeader } from "./shop/SectionHeader";
import type { Shop } from "./shop/Shop";
import { useCheckoutActions } from "./shop/useCheckoutActions";
import { usePremiumData } from "./shop/usePremiumData";
import { PurchaseHistorySection } from "./subscription/PurchaseHistorySection";
import { SubscriptionCard } from "./subscription/SubscriptionCard";
import { getSubscriptionStatus } from "./subscription/subscriptionStatus";

interface OrvaniteContentProps {
  user: UserRecord;
  /** Whether to offer only gifts, and no subscription for the user. */
  defaultGiftMode?: boolean;
  onShowTab: (tab: "orvanite" | "gift_inventory") => void;
}

/** The body of the settings tab and the dialog for Orvanite, the premium subscription: plans, perks and its status. */
export const OrvaniteContent = observer(function OrvaniteContent({
  user,
  defaultGiftMode = false,
  onShowTab,
}: OrvaniteContentProps) {
  const [isGiftMode, setIsGiftMode] = useState(defaultGiftMode);
  const perks = useRef<HTMLElement>(null);
  const status = getSubscriptionStatus(user);
  const data = usePremiumData();
  const checkout = useCheckoutActions(data, status.isGiftSubscription);
  const shop: Shop = { ...data, ...checkout, purchaseDisabled: !defaultGiftMode && !user.isClaimed() };

  const showGifts = () => onShowTab("gift_inventory");
  const scrollToPerks = () =>
    perks.current?.scrollIntoView({
      block: "start",
      behavior: AccessibilityStore.useReducedMotion ? "instant" : "smooth",
    });

  return (
    <div className={styles.content}>
      <GiftInventoryBanner user={user} onOpen={showGifts} />
      {defaultGiftMode ? (
        <OrvaniteUpsell buttonText={t`View Plans`} onButtonClick={() => onShowTab("orvanite")}>
          {t`Get Orvanite for yourself and unlock higher limits and exclusive features.`}
        </OrvaniteUpsell>
      ) : (
        <>
          <div className={styles.hero}>
            <CrownIcon size={40} weight="fill" />
            <h2>{t`Nembra Orvanite`}</h2>
            <p>{t`Unlock higher limits and exclusive features while supporting an independent communication platform.`}</p>
          </div>
          {user.hasEverPurchased && <PurchaseHistorySection />}
          {status.shouldShowPremiumCard && (
            <section className={styles.group}>
              <SubscriptionCard
                user={user}
                status={status}
                shop={shop}
                scrollToPerks={scrollToPerks}
                navigateToRedeemGift={showGifts}
              />
              <PurchaseDisclaimer isPremium />
            </section>
          )}
        </>
      )}
      {/* A gift doesn't renew: once it has ended, the user can start a subscription. */}
      {defaultGiftMode || (status.shouldShowPremiumCard && !status.hasGiftEnded) ? (
        <GiftSection shop={shop} />
      ) : (
        <PricingSection shop={shop} isGiftMode={isGiftMode} setIsGiftMode={setIsGiftMode} />
      )}
      <LumenarySection shop={shop} status={status} />
      <section ref={perks} className={styles.group}>
        <SectionHeader title={t`Free vs Orvanite`} />
        <FeatureComparisonTable />
      </section>
      {!defaultGiftMode && !status.isPremium && <BottomCTASection shop={shop} isGiftMode={isGiftMode} />}
    </div>
  );
});
