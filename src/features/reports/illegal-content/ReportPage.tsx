import { t } from "@lingui/core/macro";
import { CheckCircleIcon } from "@phosphor-icons/react/dist/csr/CheckCircle";
import { observer } from "mobx-react-lite";
import { useState } from "react";
import { useDocumentTitle } from "@/uikit/hooks/useDocumentTitle";
import { StatusSlate } from "@/uikit/indicators/StatusSlate";
import styles from "./Report.module.css";
import { ReportBreadcrumbs } from "./ReportBreadcrumbs";
import { ReportDetailsStep } from "./ReportDetailsStep";
import { ReportEmailStep } from "./ReportEmailStep";
import { ReportFlow } from "./ReportFlow";
import { ReportTypeStep } from "./ReportTypeStep";
import { ReportVerificationStep } from "./ReportVerificationStep";

const STEPS = {
  selection: ReportTypeStep,
  email: ReportEmailStep,
  verification: ReportVerificationStep,
  details: ReportDetailsStep,
};

export const ReportPage = observer(function ReportPage() {
  useDocumentTitle(t`Report Illegal Content`);
  const [flow] = useState(() => new ReportFlow());
  const { step } = flow.state;

  if (step === "complete") {
    return (
      <div role="status" className={styles.submitted}>
        <StatusSlate
          Icon={CheckCircleIcon}
          title={t`Report submitted`}
          description={t`Thank you for helping keep Nembra safe. We'll review your report as soon as possible.`}
          actions={[{ text: t`Submit another report`, variant: "secondary", onClick: () => flow.goTo("selection") }]}
        />
      </div>
    );
  }
  const Step = STEPS[step];
  return (
    <>
      <ReportBreadcrumbs flow={flow} />
      <Step flow={flow} />
    </>
  );
});
