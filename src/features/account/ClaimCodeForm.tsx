import { t } from "@lingui/core/macro";
import { Trans } from "@lingui/react/macro";
import { observer } from "mobx-react-lite";
import { useRef, useState } from "react";
import { serverNow } from "@/core/util/serverClock";
import { resendNewEmailCode, updateProfile, verifyNewEmailCode } from "@/stores/users/accountActions";
import { Button } from "@/uikit/buttons/Button";
import { checkNewPassword } from "@/uikit/forms/checkNewPassword";
import { describeFormError, joinFormErrors } from "@/uikit/forms/describeFormError";
import { FormFailure } from "@/uikit/forms/FormFailure";
import { useForm } from "@/uikit/forms/useForm";
import { useSecondsUntil } from "@/uikit/hooks/useSecondsUntil";
import { CodeField } from "@/uikit/inputs/CodeField";
import { ModalContent } from "@/uikit/modals/ModalContent";
import { useCloseModal } from "@/uikit/modals/ModalContext";
import { ModalFooter } from "@/uikit/modals/ModalFooter";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import styles from "./ClaimAccountModal.module.css";
import type { ClaimCode } from "./ClaimAddressForm";
import { NewPasswordField } from "./NewPasswordField";

const RESEND_PAUSE = 30_000;

const describeFailure = (error: unknown) => describeFormError(error, t`Invalid or expired code`);

/** The second step: checks the code, then saves the address and the password. */
export const ClaimCodeForm = observer(function ClaimCodeForm({
  ticket,
  proof,
  password,
  resendAvailableAt,
}: ClaimCode) {
  const close = useCloseModal();
  const [resendAt, setResendAt] = useState(resendAvailableAt);
  const [isResending, setIsResending] = useState(false);
  // A code works only once. If the profile update then fails, a retry repeats only the update.
  const emailToken = useRef<string>(undefined);
  const resendSecondsRemaining = useSecondsUntil(resendAt);
  const form = useForm({
    initialValues: { code: "", new_password: password },
    rules: { new_password: checkNewPassword },
    refusalField: "code",
    describe: describeFailure,
    async onSubmit(_, { code, new_password }) {
      try {
        emailToken.current ??= (await verifyNewEmailCode(ticket, code, proof)).email_token;
        await updateProfile({ email_token: emailToken.current, new_password });
      } catch (error) {
        ToastStore.error(joinFormErrors(describeFailure(error)));
        throw error;
      }
      ToastStore.success(t`Account claimed successfully`);
      close();
    },
  });

  async function handleResend() {
    setIsResending(true);
    try {
      await resendNewEmailCode(ticket);
      emailToken.current = undefined;
      setResendAt(serverNow() + RESEND_PAUSE);
      ToastStore.success(t`Code resent`);
    } catch (error) {
      const message = joinFormErrors(describeFormError(error, t`Unable to resend code right now`));
      form.setError("code", message);
      ToastStore.error(message);
    } finally {
      setIsResending(false);
    }
  }

  return (
    <form className={styles.form} onSubmit={form.handleSubmit}>
      <ModalContent className={styles.content}>
        <p>
          <Trans>
            Enter the code we sent to your email to verify it. Your password will be set once the code is confirmed.
          </Trans>
        </p>
        <CodeField
          {...form.field("code")}
          isMailed
          label={t`Verification code`}
          placeholder="XXXX-XXXX"
          autoFocus
          required
        />
        <NewPasswordField {...form.field("new_password")} />
      </ModalContent>
      <ModalFooter>
        <FormFailure form={form} />
        <Button small variant="secondary" onClick={close}>
          <Trans>Cancel</Trans>
        </Button>
        <Button
          small
          variant="secondary"
          disabled={resendSecondsRemaining > 0 || form.isSubmitting}
          submitting={isResending}
          onClick={() => void handleResend()}
        >
          {resendSecondsRemaining > 0 ? <Trans>Resend ({resendSecondsRemaining}s)</Trans> : <Trans>Resend</Trans>}
        </Button>
        <Button small type="submit" submitting={form.isSubmitting}>
          <Trans>Claim Account</Trans>
        </Button>
      </ModalFooter>
    </form>
  );
});
