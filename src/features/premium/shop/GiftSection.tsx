import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { PricingCards } from "./PricingCards";
import { SectionHeader } from "./SectionHeader";
import type { Shop } from "./Shop";
import styles from "./Shop.module.css";

export const GiftSection = observer(function GiftSection({ shop }: { shop: Shop }) {
  return (
    <section className={styles.section}>
      <SectionHeader
        title={t`Gift Orvanite`}
        description={t`Share the Orvanite experience with your friends by purchasing a gift subscription.`}
      />
      <PricingCards shop={shop} isGiftMode />
    </section>
  );
});
