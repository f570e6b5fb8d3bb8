import { t } from "@lingui/core/macro";
import { openClaimAccountModal } from "@/open/account";
import { openConfirm } from "@/uikit/modals/dialogs";

/** Says what an account without an e-mail address may not do, and offers to add one. */
export const promptToClaimAccount = (description: string) =>
  openConfirm({
    title: t`Claim your account`,
    description,
    primaryText: t`Claim Account`,
    primaryVariant: "primary",
    // The dialog may open while the user is typing a message: the next space must not press its button.
    focusesQuestion: true,
    onPrimary: () => void openClaimAccountModal(),
  });
