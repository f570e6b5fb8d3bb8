import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { describeRecipient } from "@/gateway/describeRecipient";
import { UserStore } from "@/stores/users/UserStore";
import { Button } from "@/uikit/buttons/Button";
import { useBusyButton } from "@/uikit/hooks/useBusy";
import { useSecondsUntil } from "@/uikit/hooks/useSecondsUntil";
import { CodeField } from "@/uikit/inputs/CodeField";
import { TextField } from "@/uikit/inputs/TextField";
import { FormModal } from "@/uikit/modals/FormModal";
import { useCloseModal } from "@/uikit/modals/ModalContext";
import { useEmailChange } from "./useEmailChange";

export const EmailChangeModal = observer(function EmailChangeModal() {
  const { step, form, resendAt, resend } = useEmailChange(useCloseModal());
  const resendButton = useBusyButton(resend);
  const seconds = useSecondsUntil(resendAt);
  const isCodeStep = step === "verifyOriginal" || step === "verifyNew";
  const texts = {
    intro: {
      description: UserStore.currentUser?.verified
        ? t`We'll verify your current email and then your new email with one-time codes.`
        : t`We'll verify your new email with a one-time code.`,
      submitText: t`Start`,
    },
    verifyOriginal: { description: t`Enter the code sent to your current email.`, submitText: t`Verify` },
    newEmail: {
      description: t`Enter the new email you want to use. We'll send a code there next.`,
      submitText: t`Send code`,
      formLabel: t`New email form`,
    },
    verifyNew: { description: t`Enter the code we emailed to your new address.`, submitText: t`Confirm` },
  }[step];

  return (
    <FormModal
      title={t`Change your email`}
      {...texts}
      form={form}
      canSubmit={!resendButton.submitting && (step === "intro" || form.values[isCodeStep ? "code" : "email"] !== "")}
      extraAction={
        isCodeStep && (
          <Button small variant="secondary" disabled={seconds > 0 || form.isSubmitting} {...resendButton}>
            {seconds > 0 ? t`Resend (${{ resendSecondsRemaining: seconds }}s)` : t`Resend`}
          </Button>
        )
      }
    >
      {isCodeStep && (
        <CodeField
          {...form.field("code")}
          isMailed
          label={t`Verification code`}
          footer={describeRecipient()}
          placeholder="XXXX-XXXX"
          autoFocus
          required
        />
      )}
      {step === "newEmail" && (
        <TextField
          {...form.field("email")}
          label={t`New email`}
          type="email"
          placeholder="name@example.com"
          autoComplete="email"
          maxLength={256}
          autoFocus
          required
        />
      )}
    </FormModal>
  );
});
