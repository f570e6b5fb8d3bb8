import { t } from "@lingui/core/macro";
import { useRef, useState } from "react";
import { serverNow } from "@/core/util/serverClock";
import {
  requestNewEmailCode,
  resendNewEmailCode,
  startEmailChange,
  updateProfile,
  verifyNewEmailCode,
} from "@/stores/users/accountActions";
import { describeFormError } from "@/uikit/forms/describeFormError";
import { toastFailure } from "@/uikit/forms/toastFailure";
import { useForm } from "@/uikit/forms/useForm";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import { resendOriginalEmailCode, verifyOriginalEmailCode } from "../securityRequests";

type Step = "intro" | "verifyOriginal" | "newEmail" | "verifyNew";

const RESEND_PAUSE_MS = 30_000;

const FAILURES: Record<Step, () => string> = {
  intro: () => t`Unable to start email change`,
  verifyOriginal: () => t`Invalid or expired code`,
  newEmail: () => t`Unable to send code to new email`,
  verifyNew: () => t`Invalid or expired code`,
};

/** The steps of changing the e-mail address. The user proves the current one, if it was verified, then the new one. */
export function useEmailChange(onChanged: () => void) {
  const [step, setStep] = useState<Step>("intro");
  const [resendAt, setResendAt] = useState(0);
  const proofs = useRef<{ ticket: string; original: string; emailToken?: string }>({
    ticket: "",
    original: "",
  }).current;

  function goTo(next: Step, resendAvailableAt?: string) {
    setStep(next);
    setResendAt(Date.parse(resendAvailableAt ?? "") || 0);
    form.setValue("code", "");
  }

  const submitters: Record<Step, (values: { code: string; email: string }) => Promise<void>> = {
    async intro() {
      const change = await startEmailChange();
      proofs.ticket = change.ticket;
      proofs.original = change.original_proof ?? "";
      goTo(change.require_original ? "verifyOriginal" : "newEmail", change.resend_available_at);
    },
    async verifyOriginal({ code }) {
      proofs.original = (await verifyOriginalEmailCode(proofs.ticket, code)).original_proof;
      goTo("newEmail");
    },
    async newEmail({ email }) {
      const answer = await requestNewEmailCode(proofs.ticket, email, proofs.original);
      goTo("verifyNew", answer?.resend_available_at);
    },
    async verifyNew({ code }) {
      // A code works only once. If the profile update then fails, a retry repeats only the update.
      proofs.emailToken ??= (await verifyNewEmailCode(proofs.ticket, code, proofs.original)).email_token;
      await updateProfile({ email_token: proofs.emailToken });
      ToastStore.success(t`Email changed`);
      onChanged();
    },
  };

  const form = useForm({
    initialValues: { code: "", email: "" },
    refusalField: step === "newEmail" ? "email" : "code",
    describe: (error) => describeFormError(error, FAILURES[step]()),
    onSubmit: (_, values) => submitters[step](values),
  });

  async function resend() {
    try {
      await (step === "verifyNew" ? resendNewEmailCode : resendOriginalEmailCode)(proofs.ticket);
      proofs.emailToken = undefined;
      setResendAt(serverNow() + RESEND_PAUSE_MS);
    } catch (error) {
      toastFailure(error, t`Unable to resend code right now`);
    }
  }

  return { step, form, resendAt, resend };
}
