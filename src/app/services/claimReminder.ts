import { t } from "@lingui/core/macro";
import { reaction } from "mobx";
import { serverNow } from "@/core/util/serverClock";
import { GatewayConnectionStore } from "@/gateway/GatewayConnectionStore";
import { openClaimAccountModal } from "@/open/account";
import { RouterSync } from "@/router/RouterSync";
import { UserStore } from "@/stores/users/UserStore";
import { isDialogWelcome } from "@/uikit/modals/dialogs";

/** New accounts are not reminded yet. */
const SETTLED_MS = 30 * 60_000;

/** Without an address an account is lost with its device: its owner is asked for one, once, when they go somewhere. */
export function followClaiming(): () => void {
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

/** Whoever has gone to a channel writes there while this loads: their words don't belong in its fields. */
async function remind(): Promise<void> {
  await import("@/features/account/ClaimAccountModal").catch(() => {});
  if (UserStore.currentUser?.isClaimed() === false && (await isDialogWelcome(t`Claim your account`)))
    await openClaimAccountModal();
}
