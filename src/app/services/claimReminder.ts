import { t } from "@lingui/core/macro";
import { reaction } from "mobx";
import { serverNow } from "@/core/util/serverClock";
import { GatewayConnectionStore } from "@/gateway/GatewayConnectionStore";
import { openClaimAccountModal } from "@/open/account";
import { RouterSync } from "@/router/RouterSync";
import { UserStore } from "@/stores/users/UserStore";
import { mayOpenDialog } from "@/uikit/modals/dialogs";

/** Accounts younger than this aren't reminded. */
const SETTLED_MS = 30 * 60_000;

/** When users without an e-mail address navigate, asks them once to add one: it is needed to recover the account. */
export function startClaimReminder(): () => void {
  const stop = reaction(
    () => [GatewayConnectionStore.isReady, UserStore.currentUser, RouterSync.guildId, RouterSync.channelId],
    () => {
      const user = UserStore.currentUser;
      if (!GatewayConnectionStore.isReady || !user || user.isClaimed() || user.pendingManualVerification) return;
      if (serverNow() - user.createdAt.getTime() < SETTLED_MS) return;
      stop();
      void remind();
    },
  );
  return stop;
}

/** Opens the dialog, or offers it in a notice if the user is typing: their keys must not go into its fields. */
async function remind(): Promise<void> {
  await import("@/features/account/ClaimAccountModal").catch(() => {});
  if (UserStore.currentUser?.isClaimed() === false && (await mayOpenDialog(t`Claim your account`)))
    await openClaimAccountModal();
}
