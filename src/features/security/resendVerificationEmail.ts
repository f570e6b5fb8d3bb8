import { t } from "@lingui/core/macro";
import type { AuthRequestResult } from "@/gateway/AuthService";
import { AuthService } from "@/gateway/AuthService";
import { ToastStore } from "@/uikit/toasts/ToastStore";

export function showResendResult(result: AuthRequestResult): void {
  if (result === "SUCCESS") ToastStore.success(t`Verification email sent! Please check your inbox.`);
  else if (result === "RATE_LIMITED")
    ToastStore.error(t`An email is already on its way. You can ask for another one in a moment.`);
  else ToastStore.error(t`Failed to send verification email. Please try again later.`);
}

export const resendVerificationEmail = async () => showResendResult(await AuthService.resendVerificationEmail());
