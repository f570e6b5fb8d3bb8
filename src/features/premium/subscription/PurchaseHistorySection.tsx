import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { CustomerPortalButton } from "./CustomerPortalButton";
import styles from "./Subscription.module.css";

export const PurchaseHistorySection = observer(function PurchaseHistorySection() {
  return (
    <section className={styles.history}>
      <div>
        <h3 className={styles.title}>{t`Purchase History`}</h3>
        <p>{t`View all your past purchases and invoices securely in the customer portal.`}</p>
      </div>
      <CustomerPortalButton>{t`View Purchase History`}</CustomerPortalButton>
    </section>
  );
});
