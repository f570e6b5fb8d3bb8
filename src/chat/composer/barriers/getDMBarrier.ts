import { t } from "@lingui/core/macro";
import type { Id } from "@/core/wire/common";
import { openClaimAccountModal } from "@/open/account";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { RelationshipStore } from "@/stores/relationships/RelationshipStore";
import { UserStore } from "@/stores/users/UserStore";
import { loadOrTell } from "@/uikit/util/loadComponent";
import type { BarrierText } from "./BarrierBox";

const unblock = async (userId: Id) =>
  (await loadOrTell(() => import("@/stores/relationships/friendActions")))?.unblockUserWithToast(userId);

/** What keeps the user from writing in a DM, if anything. */
export function getDMBarrier(channel: ChannelRecord): BarrierText | undefined {
  const recipient = UserStore.getUser(channel.getRecipientId());
  if (!recipient) return;
  const { id, username } = recipient;
  if (RelationshipStore.isBlocked(id)) {
    return {
      message: t`You have blocked ${username}. Unblock them to send messages.`,
      action: { text: t`Unblock`, run: () => unblock(id) },
    };
  }
  if (UserStore.currentUser?.isClaimed() === false) {
    return {
      message: t`You need to claim your account to send direct messages.`,
      action: { text: t`Claim Account`, run: () => openClaimAccountModal() },
    };
  }
}
