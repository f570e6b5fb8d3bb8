import { Trans } from "@lingui/react/macro";
import { PublicEnv } from "@/core/instance/PublicEnv";
import { Routes } from "@/router/Routes";
import styles from "./Shop.module.css";

const NEW_TAB = { target: "_blank", rel: "noopener noreferrer" };

export function PurchaseDisclaimer({ isPremium = false }: { isPremium?: boolean }) {
  const address = PublicEnv.PUBLIC_SUPPORT_CONTACT;
  const terms = { href: Routes.terms(), ...NEW_TAB };
  const privacy = { href: Routes.privacy(), ...NEW_TAB };
  return (
    <p className={styles.disclaimer}>
      {isPremium ? (
        <Trans>
          By purchasing, you agreed to our <a {...terms}>Terms of Service</a> and <a {...privacy}>Privacy Policy</a>.
        </Trans>
      ) : (
        <Trans>
          By purchasing, you agree to our <a {...terms}>Terms of Service</a> and <a {...privacy}>Privacy Policy</a>.
        </Trans>
      )}{" "}
      <Trans>
        All purchases are refundable within 14 days by emailing <a href={`mailto:${address}`}>{address}</a>. Chargebacks
        result in permanent account bans — if you want a refund, we're more than happy to give you one if you contact us
        first! Payment information is securely handled by Stripe — we never have access to your full card number.
      </Trans>
    </p>
  );
}
