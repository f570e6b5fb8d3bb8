import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { SegmentedTabs } from "@/uikit/layout/SegmentedTabs";
import { PricingCards } from "./PricingCards";
import type { Shop } from "./Shop";
import styles from "./Shop.module.css";

interface PricingSectionProps {
  shop: Shop;
  isGiftMode: boolean;
  setIsGiftMode: (isGiftMode: boolean) => void;
}

export const PricingSection = observer(function PricingSection({
  shop,
  isGiftMode,
  setIsGiftMode,
}: PricingSectionProps) {
  return (
    <section className={styles.section}>
      <SegmentedTabs
        ariaLabel={t`Purchase mode`}
        className={styles.mode}
        tabs={[
          { id: "self", label: t`For Me` },
          { id: "gift", label: t`As a Gift` },
        ]}
        selectedTab={isGiftMode ? "gift" : "self"}
        onTabChange={(id) => setIsGiftMode(id === "gift")}
      />
      <PricingCards shop={shop} isGiftMode={isGiftMode} />
    </section>
  );
});
