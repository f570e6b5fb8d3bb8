import { t } from "@lingui/core/macro";
import { Trans } from "@lingui/react/macro";
import { observer } from "mobx-react-lite";
import { Button } from "@/uikit/buttons/Button";
import { TextField } from "@/uikit/inputs/TextField";
import { ReportCard } from "./ReportCard";
import type { ReportFlow } from "./ReportFlow";

export const ReportEmailStep = observer(function ReportEmailStep({ flow }: { flow: ReportFlow }) {
  const { email, error, pending } = flow.state;
  return (
    <ReportCard
      number={2}
      title={t`Verify your email`}
      description={t`We'll send a short code to confirm you can receive updates about this report.`}
      error={error}
      onSubmit={() => flow.sendCode()}
    >
      <TextField
        label={t`Email Address`}
        type="email"
        autoComplete="email"
        placeholder="name@example.com"
        autoFocus
        value={email}
        onChange={(event) => flow.setEmail(event.target.value)}
      />
      <Button type="submit" fitContainer disabled={!flow.isEmailValid} submitting={pending === "send"}>
        <Trans>Send Verification Code</Trans>
      </Button>
      <Button variant="secondary" fitContainer disabled={pending !== null} onClick={() => flow.goTo("selection")}>
        <Trans>Start over</Trans>
      </Button>
    </ReportCard>
  );
});
