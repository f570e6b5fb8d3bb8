import { t } from "@lingui/core/macro";
import { type UserSettings, UserSettingsStore } from "@/core/settings/UserSettingsStore";
import { describeFormError, inOneLine } from "@/uikit/forms/describeFormError";
import { ToastStore } from "@/uikit/toasts/ToastStore";

/** Changes settings of the account. One that the server refuses springs back, and the person is told why. */
export function saveSettings(changes: Partial<UserSettings>): void {
  UserSettingsStore.saveSettings(changes).catch((error) => {
    // The account has left meanwhile.
    if (error instanceof Error && error.name === "AbortError") return;
    ToastStore.error(t`Your change was not saved. ${{ reason: inOneLine(describeFormError(error)) }}`);
  });
}
