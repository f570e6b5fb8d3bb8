import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import styles from "./Shop.module.css";

/** Says why a purchase control is disabled. The wrapper gets the pointer events that the control doesn't. */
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
