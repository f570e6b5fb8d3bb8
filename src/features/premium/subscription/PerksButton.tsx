import { Trans } from "@lingui/react/macro";
import styles from "./Subscription.module.css";

export function PerksButton({ onClick }: { onClick: () => void }) {
  return (
    <button type="button" className={styles.link} onClick={onClick}>
      <Trans>Orvanite perks</Trans>
    </button>
  );
}
