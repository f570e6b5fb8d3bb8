import { t } from "@lingui/core/macro";
import { isAbortError } from "@/core/http/httpTransport";
import { type SettingsChange, UserSettingsStore } from "@/core/settings/UserSettingsStore";
import { describeFormError, joinFormErrors } from "@/uikit/forms/describeFormError";
import { ToastStore } from "@/uikit/toasts/ToastStore";

/** Saves account settings. A refused change is rolled back and explained. */
export function saveSettings(change: SettingsChange): void {
  UserSettingsStore.saveSettings(change).catch((error) => {
    // Aborted by an account switch.
    if (isAbortError(error)) return;
    ToastStore.error(t`Your change was not saved. ${{ reason: joinFormErrors(describeFormError(error)) }}`);
  });
}
