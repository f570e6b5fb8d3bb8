import { t } from "@lingui/core/macro";
import { CheckCircleIcon } from "@phosphor-icons/react/dist/csr/CheckCircle";
import { XCircleIcon } from "@phosphor-icons/react/dist/csr/XCircle";
import { observer } from "mobx-react-lite";
import { useLocation } from "@/router/RouterProvider";
import { classes } from "@/uikit/styles/classes";
import styles from "./Premium.module.css";

function describeOutcome(status: string | null) {
  const done = <CheckCircleIcon size={56} weight="fill" className={styles.success} />;
  switch (status) {
    case "success":
      return {
        icon: done,
        title: t`Payment Successful`,
        text: t`Great success! You can now close this tab and return to the app.`,
      };
    case "cancel":
      return {
        icon: <XCircleIcon size={56} weight="fill" className={styles.failure} />,
        title: t`Payment Cancelled`,
        text: t`Your payment was cancelled. You can now close this tab and return to the app.`,
      };
    case "closed-billing-portal":
      return { icon: done, title: t`All Done`, text: t`You can now close this tab and return to the app.` };
    default:
      return {
        title: t`Invalid Status`,
        text: t`An invalid status was provided. You can now close this tab and return to the app.`,
      };
  }
}

/** The page to which the payment provider sends the user after a payment. */
export const PremiumCallbackPage = observer(function PremiumCallbackPage() {
  const { icon, title, text } = describeOutcome(useLocation().searchParams.get("status"));
  return (
    <main className={classes(styles.hero, styles.callback)}>
      {icon}
      <h1>{title}</h1>
      <p>{text}</p>
    </main>
  );
});
