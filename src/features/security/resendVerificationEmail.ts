import { t } from "@lingui/core/macro";
import type { AuthRequestResult } from "@/gateway/AuthService";
import { AuthService } from "@/gateway/AuthService";
import { ToastStore } from "@/uikit/toasts/ToastStore";

export function showResendResult(result: AuthRequestResult): void {
  if (result === "SUCCESS") ToastStore.success(t`Verification email sent! Please check your inbox.`);
  else if (result === "RATE_LIMITED") ToastStore.error(t`Too many requests. Please try again later.`);
  else ToastStore.error(t`Failed to send verification email. Please try again later.`);
}

export const resendVerificationEmail = async () => showResendResult(await AuthService.resendVerificationEmail());
