import { t } from "@lingui/core/macro";
import { Trans } from "@lingui/react/macro";
import { observer } from "mobx-react-lite";
import { cancelSubscriptionAtPeriodEnd, reactivateSubscription } from "@/stores/premium/premiumActions";
import type { UserRecord } from "@/stores/users/UserRecord";
import { Button } from "@/uikit/buttons/Button";
import { useRequestAction } from "@/uikit/hooks/useRequestAction";
import { ClaimTooltip } from "../shop/ClaimTooltip";
import { PurchaseButton } from "../shop/PurchaseButton";
import type { Shop } from "../shop/Shop";
import { CustomerPortalButton } from "./CustomerPortalButton";
import { JoinCommunityButton } from "./JoinCommunityButton";
import styles from "./Subscription.module.css";
import { SubscriptionDescription } from "./SubscriptionDescription";
import type { SubscriptionStatus } from "./subscriptionStatus";

interface SubscriptionCardProps {
  user: UserRecord;
  status: SubscriptionStatus;
  shop: Shop;
  scrollToPerks: () => void;
  navigateToRedeemGift: () => void;
}

const ACTION = { small: true, fitContent: true, variant: "secondary" } as const;

export const SubscriptionCard = observer(function SubscriptionCard({
  user,
  status,
  shop,
  scrollToPerks,
  navigateToRedeemGift,
}: SubscriptionCardProps) {
  const { state, isLumenary, isGiftSubscription, hasGiftEnded } = status;
  const [isChanging, run] = useRequestAction();
  const cancel = () =>
    run(cancelSubscriptionAtPeriodEnd, {
      success: t`Your subscription has been set to cancel at the end of your billing period.`,
      failure: t`Failed to cancel subscription. Please try again.`,
    });
  const reactivate = () =>
    run(reactivateSubscription, {
      success: t`Your subscription has been reactivated!`,
      failure: t`Failed to reactivate subscription. Please try again.`,
    });

  const { badge, manage } = {
    expired: { badge: t({ message: "Expired", context: "subscription" }), manage: t`Resubscribe` },
    grace: { badge: t`Grace Period`, manage: t`Resubscribe` },
    canceling: { badge: t`Canceling`, manage: t`Reactivate` },
    lifetime: { badge: t`Lifetime`, manage: t`Open Customer Portal` },
    gift: { badge: t`Gift`, manage: t`Manage Subscription` },
    active: { badge: t`Active`, manage: t`Manage Subscription` },
  }[state];
  const canUpgrade = !isLumenary && !shop.isLumenarySoldOut;

  function renderFirstAction() {
    const gated = (text: string, onClick: () => void) => (
      <ClaimTooltip isShown={shop.purchaseDisabled}>
        <Button {...ACTION} disabled={shop.purchaseDisabled} submitting={isChanging} onClick={onClick}>
          {text}
        </Button>
      </ClaimTooltip>
    );
    if (isGiftSubscription || hasGiftEnded) return gated(t`Redeem Gift Code`, navigateToRedeemGift);
    if (!user.hasEverPurchased) return null;
    if (state === "canceling" && !isLumenary) return gated(manage, () => void reactivate());
    return <CustomerPortalButton variant="secondary">{manage}</CustomerPortalButton>;
  }

  return (
    <div className={styles.card} data-state={state}>
      <div className={styles.heading}>
        <h3 className={styles.title}>{isLumenary ? t`Lumenary` : t`Orvanite Subscription`}</h3>
        <span className={styles.badge}>{badge}</span>
      </div>
      <SubscriptionDescription user={user} status={status} scrollToPerks={scrollToPerks} />
      {status.isPremium && state !== "grace" && canUpgrade && (
        <p className={styles.note}>
          {user.hasGiftTime ? (
            <Trans>
              Upgrading to Lumenary is a <strong>one-time</strong> purchase and will{" "}
              <strong>cancel your current gift time immediately</strong>.
            </Trans>
          ) : (
            <Trans>
              Upgrading to Lumenary is a <strong>one-time</strong> purchase and will{" "}
              <strong>cancel your current subscription immediately</strong>.
            </Trans>
          )}
        </p>
      )}
      <div className={styles.actions}>
        {renderFirstAction()}
        {isLumenary && <JoinCommunityButton />}
        {canUpgrade && (
          <PurchaseButton {...ACTION} shop={shop} plan="lumenary">{t`Upgrade to Lumenary`}</PurchaseButton>
        )}
        {state === "active" && (
          <Button {...ACTION} submitting={isChanging} onClick={() => void cancel()}>{t`Cancel`}</Button>
        )}
      </div>
    </div>
  );
});
