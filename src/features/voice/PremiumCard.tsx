/*
 * Renders a short pitch with a button that opens the premium modal, or nothing at all. The card
 * decides this itself, so a parent such as the background gallery can include it without a check
 * of its own.
 */
import { t } from "@lingui/core/macro";
import { CrownIcon } from "@phosphor-icons/react/dist/csr/Crown";
import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { isPremiumUpsellAllowed, openPremiumModal } from "@/open/premium";
import { Button } from "@/uikit/buttons/Button";
import { VoiceSettingsStore } from "@/voice/settings/VoiceSettingsStore";
import styles from "./PremiumCard.module.css";

interface PremiumCardProps {
  title: string;
  /**
   * Goes inside a `p`, so it must be text or inline elements.
   */
  children: ReactNode;
}

/** Advertises Orvanite, the premium subscription. Hidden for users who have it, and on instances that don't sell it. */
export const PremiumCard = observer(function PremiumCard({ title, children }: PremiumCardProps) {
  if (VoiceSettingsStore.hasPremium || !isPremiumUpsellAllowed()) return null;
  return (
    <aside className={styles.card}>
      <h4>
        <CrownIcon size={16} weight="fill" />
        {title}
      </h4>
      <p>{children}</p>
      <Button variant="secondary" compact fitContent onClick={() => openPremiumModal()}>{t`Get Orvanite`}</Button>
    </aside>
  );
});
