import { Trans } from "@lingui/react/macro";
import { observer } from "mobx-react-lite";
import { formatDate } from "@/core/util/DateUtils";
import type { UserRecord } from "@/stores/users/UserRecord";
import { formatPlanPrice } from "../shop/prices";
import { PerksButton } from "./PerksButton";
import type { SubscriptionStatus } from "./subscriptionStatus";

interface SubscriptionDescriptionProps {
  user: UserRecord;
  status: SubscriptionStatus;
  scrollToPerks: () => void;
}

const formatLongDate = (date: Date | null) => formatDate(date, { month: "long", day: "numeric", year: "numeric" });

/** Describes the user's subscription, and when it ends or renews. */
export const SubscriptionDescription = observer(function SubscriptionDescription({
  user,
  status,
  scrollToPerks,
}: SubscriptionDescriptionProps) {
  const link = { onClick: scrollToPerks };
  const endDate = user.premiumUntil && formatLongDate(user.premiumUntil);
  const graceDate = status.graceEndDate && formatLongDate(status.graceEndDate);

  if (status.hasGiftEnded)
    return (
      <p>
        {status.isPremium ? (
          <Trans>
            Your gift has ended, but you still have all <PerksButton {...link} /> until <strong>{graceDate}</strong>.
          </Trans>
        ) : (
          <Trans>
            Your gift has ended. You lost all <PerksButton {...link} />.
          </Trans>
        )}
      </p>
    );
  if (status.state === "expired")
    return (
      <p>
        <Trans>
          Your subscription expired on <strong>{graceDate}</strong>. You lost all <PerksButton {...link} />. You can
          reactivate at any time.
        </Trans>
      </p>
    );
  if (status.state === "grace")
    return (
      <p>
        <Trans>
          Your subscription ended, but you still have all <PerksButton {...link} /> until <strong>{graceDate}</strong>.
          Resubscribe to keep them.
        </Trans>
      </p>
    );
  if (status.isGiftSubscription) {
    return (
      <p>
        <Trans>
          You have all <PerksButton {...link} /> via a <strong>gift subscription</strong> until{" "}
          <strong>{endDate}</strong>. It <strong>won't renew</strong>.
        </Trans>
        <br />
        <Trans>
          You can redeem additional gift codes to <strong>extend</strong> your gift time. To start a monthly or yearly
          plan, wait until after it ends — or <strong>upgrade to Lumenary</strong> now (remaining gift time will be
          discarded).
        </Trans>
      </p>
    );
  }
  if (status.state === "canceling" && endDate)
    return (
      <p>
        <Trans>
          Your subscription will cancel on <strong>{endDate}</strong>. You'll lose all <PerksButton {...link} /> after
          that date.
        </Trans>
      </p>
    );
  if (status.isLumenary)
    return (
      <p>
        <Trans>
          You have all <PerksButton {...link} /> forever. No subscriptions, no renewals.
        </Trans>
      </p>
    );

  const cycle = user.premiumBillingCycle;
  const price = formatPlanPrice(cycle === "yearly" ? "yearly" : "monthly");
  return (
    <>
      <p>
        {cycle === "monthly" && (
          <Trans>
            You have all <PerksButton {...link} /> for <strong>{price}/month</strong>.
          </Trans>
        )}
        {cycle === "yearly" && (
          <Trans>
            You have all <PerksButton {...link} /> for <strong>{price}/year</strong>.
          </Trans>
        )}
        {!cycle && (
          <Trans>
            You have all <PerksButton {...link} /> for your subscription period.
          </Trans>
        )}
      </p>
      {endDate && (
        <p>
          <Trans>
            Renews on <strong>{endDate}</strong>.
          </Trans>
        </p>
      )}
    </>
  );
});
