import { t } from "@lingui/core/macro";
import { ChatsCircleIcon } from "@phosphor-icons/react/dist/csr/ChatsCircle";
import { CrownIcon } from "@phosphor-icons/react/dist/csr/Crown";
import { HashIcon } from "@phosphor-icons/react/dist/csr/Hash";
import { InfinityIcon } from "@phosphor-icons/react/dist/csr/Infinity";
import { MedalIcon } from "@phosphor-icons/react/dist/csr/Medal";
import { WifiSlashIcon } from "@phosphor-icons/react/dist/csr/WifiSlash";
import { observer } from "mobx-react-lite";
import { formatNumber } from "@/core/util/formatNumber";
import { Spinner } from "@/uikit/indicators/Spinner";
import { StatusSlate } from "@/uikit/indicators/StatusSlate";
import { classes } from "@/uikit/styles/classes";
import type { SubscriptionStatus } from "../subscription/subscriptionStatus";
import { PurchaseButton } from "./PurchaseButton";
import { SectionHeader } from "./SectionHeader";
import type { Shop } from "./Shop";
import styles from "./Shop.module.css";

export const LumenarySection = observer(function LumenarySection({
  shop,
  status,
}: {
  shop: Shop;
  status: SubscriptionStatus;
}) {
  if (shop.loadingSlots) {
    return (
      <div aria-live="polite" className={classes(styles.section, styles.centered)}>
        <Spinner />
      </div>
    );
  }
  if (shop.slotsError) {
    return (
      <StatusSlate
        Icon={WifiSlashIcon}
        title={t`Network error`}
        description={t`Failed to load Lumenary information. Please try again later.`}
      />
    );
  }
  if (shop.isLumenarySoldOut) return null;

  const slots = shop.lumenarySlots;
  const total = slots && formatNumber(slots.total);
  const benefits = [
    { Icon: InfinityIcon, title: t`Lifetime Orvanite`, text: t`All current and future Orvanite benefits, forever` },
    {
      Icon: MedalIcon,
      title: t`Unique profile badge`,
      text: total
        ? t`Numbered badge (1-${total}) showing your Lumenary status`
        : t`Numbered badge showing your Lumenary status`,
    },
    { Icon: HashIcon, title: t`Optional #0000 tag`, text: t`Let people add you without needing a 4-digit tag` },
    { Icon: ChatsCircleIcon, title: t`Exclusive community`, text: t`Lumenary community with direct team access` },
  ];
  return (
    <section className={styles.section}>
      <SectionHeader
        title={t`Lumenary`}
        description={
          total
            ? t`Limited to ${total} users. One-time purchase, lifetime access.`
            : t`One-time purchase, lifetime access.`
        }
      />
      <div className={styles.benefits}>
        {benefits.map(({ Icon, title, text }) => (
          <div key={title} className={styles.benefit}>
            <Icon size={20} weight="bold" />
            <div>
              <h3>{title}</h3>
              <p>{text}</p>
            </div>
          </div>
        ))}
      </div>
      {!status.isLumenary && slots && slots.remaining > 0 && (
        <div className={classes(styles.section, styles.centered)}>
          <PurchaseButton shop={shop} plan="lumenary" fitContent leftIcon={<CrownIcon size={18} weight="fill" />}>
            {t`Upgrade to Lumenary — ${{ count: formatNumber(slots.remaining) }} Left`}
          </PurchaseButton>
          {status.isPremium && (
            <p className={styles.disclaimer}>
              {status.isGiftSubscription
                ? t`Buying Lumenary will cancel your current gift time immediately. It is a one-time purchase with lifetime access.`
                : t`Buying Lumenary will cancel your current subscription immediately. It is a one-time purchase with lifetime access.`}
            </p>
          )}
        </div>
      )}
    </section>
  );
});
