import { t } from "@lingui/core/macro";
import { Trans } from "@lingui/react/macro";
import { observer } from "mobx-react-lite";
import { Button } from "@/uikit/buttons/Button";
import { useSecondsUntil } from "@/uikit/hooks/useSecondsUntil";
import { CodeField } from "@/uikit/inputs/CodeField";
import { ReportCard } from "./ReportCard";
import type { ReportFlow } from "./ReportFlow";

export const ReportVerificationStep = observer(function ReportVerificationStep({ flow }: { flow: ReportFlow }) {
  const { email, code, error, pending, resendAt } = flow.state;
  const resendSecondsRemaining = useSecondsUntil(resendAt);
  return (
    <ReportCard
      number={3}
      title={t`Enter verification code`}
      description={t`We sent a code to ${email}.`}
      error={error}
      onSubmit={() => flow.verifyCode()}
      footer={
        <>
          <button type="button" onClick={() => flow.goTo("email")}>
            <Trans>Change email</Trans>
          </button>
          <span aria-hidden>·</span>
          <button type="button" onClick={() => flow.goTo("selection")}>
            <Trans>Start over</Trans>
          </button>
        </>
      }
    >
      <CodeField
        label={t`Verification code`}
        placeholder="ABCD-1234"
        autoFocus
        value={code}
        onChange={(event) => flow.setCode(event.target.value)}
      />
      <Button type="submit" fitContainer disabled={!flow.isCodeValid} submitting={pending === "verify"}>
        <Trans>Verify Code</Trans>
      </Button>
      <Button
        variant="secondary"
        fitContainer
        disabled={pending !== null || resendSecondsRemaining > 0}
        submitting={pending === "send"}
        onClick={() => void flow.sendCode()}
      >
        {resendSecondsRemaining > 0 ? t`Resend (${resendSecondsRemaining}s)` : t`Resend code`}
      </Button>
    </ReportCard>
  );
});
