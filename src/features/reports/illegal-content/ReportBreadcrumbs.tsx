import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { Fragment } from "react";
import styles from "./Report.module.css";
import type { ReportFlow } from "./ReportFlow";

export const ReportBreadcrumbs = observer(function ReportBreadcrumbs({ flow }: { flow: ReportFlow }) {
  const { step: current, type, email, ticket, pending } = flow.state;
  const crumbs = [
    { step: "selection", label: t`Choose`, isReachable: true },
    { step: "email", label: t`Email`, isReachable: type !== null },
    { step: "verification", label: t({ message: "Code", context: "verification" }), isReachable: email.trim() !== "" },
    { step: "details", label: t`Details`, isReachable: ticket !== null },
  ] as const;
  return (
    <nav className={styles.breadcrumbs}>
      {crumbs.map(({ step, label, isReachable }, index) => (
        <Fragment key={step}>
          {index > 0 && <span aria-hidden>›</span>}
          <button
            type="button"
            aria-current={step === current ? "step" : undefined}
            disabled={step === current || !isReachable || pending === "submit"}
            onClick={() => flow.goTo(step)}
          >
            {index + 1} {label}
          </button>
        </Fragment>
      ))}
    </nav>
  );
});
