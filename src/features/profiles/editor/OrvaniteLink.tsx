import { Trans } from "@lingui/react/macro";
import { openPremiumModal } from "@/open/premium";
import styles from "./ProfileEditor.module.css";

export function OrvaniteLink() {
  return (
    <button type="button" className={styles.link} onClick={() => openPremiumModal()}>
      <Trans>Orvanite</Trans>
    </button>
  );
}
