import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import styles from "./Shop.module.css";

/** Says why a purchase control is disabled. Needs a wrapper, because disabled controls get no pointer events. */
export const ClaimTooltip = observer(function ClaimTooltip({
  isShown,
  children,
}: {
  isShown: boolean;
  children: ReactNode;
}) {
  if (!isShown) return children;
  return (
    <Tooltip text={t`Claim your account to purchase Nembra Orvanite.`}>
      <div className={styles.claim}>{children}</div>
    </Tooltip>
  );
});
