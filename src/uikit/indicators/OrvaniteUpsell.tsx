import { t } from "@lingui/core/macro";
import { CrownIcon } from "@phosphor-icons/react/dist/csr/Crown";
import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { openPremiumModal } from "@/open/premium";
import { Button } from "../buttons/Button";
import styles from "./OrvaniteUpsell.module.css";

interface OrvaniteUpsellProps {
  /** What Orvanite, the paid subscription, would add here. */
  children: ReactNode;
  buttonText?: string;
  /** Called instead of opening the premium dialog. */
  onButtonClick?: () => void;
  /** Adds the button "Don't show this again". */
  onDismiss?: () => void;
}

export const OrvaniteUpsell = observer(function OrvaniteUpsell({
  children,
  buttonText,
  onButtonClick = () => openPremiumModal(),
  onDismiss,
}: OrvaniteUpsellProps) {
  return (
    <div className={styles.banner}>
      <CrownIcon size={16} weight="fill" />
      <span className={styles.message}>{children}</span>
      <Button variant="inverted" superCompact fitContent onClick={onButtonClick}>
        {buttonText ?? t`Get Orvanite`}
      </Button>
      {onDismiss && (
        <button type="button" data-small className={styles.dismiss} onClick={onDismiss}>
          {t`Don't show this again`}
        </button>
      )}
    </div>
  );
});
