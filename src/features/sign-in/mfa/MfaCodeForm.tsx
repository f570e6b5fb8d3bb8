import { t } from "@lingui/core/macro";
import { Trans } from "@lingui/react/macro";
import { observer } from "mobx-react-lite";
import { type ReactNode, useState } from "react";
import { Button } from "@/uikit/buttons/Button";
import { FormFailure } from "@/uikit/forms/FormFailure";
import { CodeField } from "@/uikit/inputs/CodeField";
import styles from "../AuthForm.module.css";
import { describeInOneLine } from "../describeAuthError";
import type { Session } from "../loginRequests";
import { useAuthForm } from "../useAuthForm";
import { sendSmsCode, verifyCode } from "./mfaRequests";

interface MfaCodeFormProps {
  method: "totp" | "sms" | null;
  ticket: string;
  inviteCode?: string;
  onSuccess: (session: Session) => Promise<void>;
  /** Whether a code was sent to the phone. Stays true while the user tries another method. */
  isSent: boolean;
  onSent: () => void;
  /** Another method, shown above the code. */
  children?: ReactNode;
}

export const MfaCodeForm = observer(function MfaCodeForm({
  method,
  ticket,
  inviteCode,
  onSuccess,
  isSent,
  onSent,
  children,
}: MfaCodeFormProps) {
  const [isSending, setIsSending] = useState(false);
  const [isResent, setIsResent] = useState(false);
  const [sendError, setSendError] = useState("");
  const form = useAuthForm({
    initialValues: { code: "" },
    refusalField: "code",
    async onSubmit(_, { code }) {
      if (method) await onSuccess(await verifyCode(method, code, ticket, inviteCode));
    },
  });

  async function handleSend() {
    setSendError("");
    setIsSending(true);
    try {
      await sendSmsCode(ticket);
      setIsResent(isSent);
      onSent();
    } catch (error) {
      setSendError(describeInOneLine(error));
    } finally {
      setIsSending(false);
    }
  }

  const failure = sendError && (
    <p role="alert" className={styles.error}>
      {sendError}
    </p>
  );
  if (method === "sms" && !isSent) {
    return (
      <div className={styles.form}>
        <Button autoFocus fitContainer submitting={isSending} onClick={() => void handleSend()}>
          <Trans>Send SMS Code</Trans>
        </Button>
        {failure}
        {children}
      </div>
    );
  }
  return (
    <>
      <p className={styles.text}>
        {method === "sms" ? (
          <Trans>Enter the 6-digit code sent to your phone.</Trans>
        ) : (
          <Trans>Enter the 6-digit code from your authenticator app or one of your backup codes.</Trans>
        )}
      </p>
      <form className={styles.form} onSubmit={form.handleSubmit}>
        {children}
        <CodeField
          {...form.field("code")}
          label={t({ message: "Code", context: "verification" })}
          isNumeric={method === "sms"}
          autoFocus
          required
        />
        <FormFailure form={form} />
        <Button type="submit" fitContainer submitting={form.isSubmitting}>
          <Trans>Log in</Trans>
        </Button>
        {method === "sms" && (
          <Button variant="secondary" fitContainer submitting={isSending} onClick={() => void handleSend()}>
            {isResent ? <Trans>Resent</Trans> : <Trans>Resend code</Trans>}
          </Button>
        )}
        {failure}
      </form>
    </>
  );
});
