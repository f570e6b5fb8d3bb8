import { reaction } from "mobx";
import { serverNow } from "@/core/util/serverClock";
import { GatewayConnectionStore } from "@/gateway/GatewayConnectionStore";
import { openClaimAccountModal } from "@/open/account";
import { RouterSync } from "@/router/RouterSync";
import { UserStore } from "@/stores/users/UserStore";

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
      void openClaimAccountModal();
    },
  );
  return stop;
}
