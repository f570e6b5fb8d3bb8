import { t } from "@lingui/core/macro";
import { Trans } from "@lingui/react/macro";
import type { Id } from "@/core/wire/common";
import { RouterSync } from "@/router/RouterSync";
import { replaceWith } from "@/router/RouterUtils";
import { Routes } from "@/router/Routes";
import { expectLoss } from "@/stores/selection/accessLossNotices";
import type { UserRecord } from "@/stores/users/UserRecord";
import { UserStore } from "@/stores/users/UserStore";
import { toastFailure } from "@/uikit/forms/toastFailure";
import { alertFailure } from "@/uikit/modals/alertFailure";
import { openConfirm } from "@/uikit/modals/dialogs";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import type { ChannelRecord } from "./ChannelRecord";
import { deleteChannel, updateChannel } from "./channelActions";
import { getChannelDisplayName } from "./getChannelDisplayName";
import { pinDMChannel, removeRecipient, unpinDMChannel } from "./privateChannelActions";

// The actions on a private channel in menus and rows, with their confirmation dialogs and result messages.

/** Leaves the channel's page if it is open. Replaces the history entry, so that Back doesn't lead to it again. */
function navigateAwayIfOpen(channelId: Id): void {
  if (RouterSync.channelId === channelId) replaceWith(Routes.ME);
}

function getPinToasts(channel: ChannelRecord, isSheet: boolean): [done: string, failed: string] {
  const { isPinned } = channel;
  if (!channel.isGroupDM())
    return isPinned ? [t`Unpinned DM`, t`Failed to unpin DM`] : [t`Pinned DM`, t`Failed to pin DM`];
  if (isSheet)
    return isPinned
      ? [t`Unpinned group DM`, t`Failed to unpin group DM`]
      : [t`Pinned group DM`, t`Failed to pin group DM`];
  return isPinned ? [t`Unpinned group`, t`Failed to unpin group`] : [t`Pinned group`, t`Failed to pin group`];
}

export async function togglePinned(channel: ChannelRecord, isSheet: boolean): Promise<void> {
  const { id, isPinned } = channel;
  const [done, failed] = getPinToasts(channel, isSheet);
  try {
    await (isPinned ? unpinDMChannel(id) : pinDMChannel(id));
    ToastStore.success(done);
  } catch (error) {
    toastFailure(error, failed);
  }
}

/** Closes a DM, which disappears from the list at once. Resolves to false if the request failed and it came back. */
export async function closeDM(channelId: Id): Promise<boolean> {
  navigateAwayIfOpen(channelId);
  try {
    await deleteChannel(channelId);
    return true;
  } catch (error) {
    alertFailure(error, t`Failed to close DM`, t`We couldn't close the direct message at this time.`);
    return false;
  }
}

export function confirmCloseDM(channel: ChannelRecord) {
  const username = getChannelDisplayName(channel);
  return openConfirm({
    title: t`Close DM`,
    description: t`Are you sure you want to close your DM with ${username}? You can always reopen it later.`,
    primaryText: t`Close DM`,
    async onPrimary() {
      if (await closeDM(channel.id)) ToastStore.success(t`DM closed`);
    },
  });
}

export const confirmLeaveGroup = (channelId: Id) =>
  openConfirm({
    title: t`Leave Group`,
    description: t`Are you sure you want to leave this group? You will no longer be able to see any messages.`,
    primaryText: t`Leave Group`,
    async onPrimary() {
      const ownId = UserStore.currentUserId;
      if (!ownId) return;
      try {
        await expectLoss(channelId, removeRecipient(channelId, ownId));
        navigateAwayIfOpen(channelId);
        ToastStore.success(t`Left group`);
      } catch (error) {
        alertFailure(error, t`Failed to leave group`, t`We couldn't remove you from the group at this time.`);
      }
    },
  });

export function confirmRemoveFromGroup(channelId: Id, user: UserRecord) {
  // The tag, because another user may have the same display name.
  const username = user.tag;
  return openConfirm({
    title: t`Remove from Group`,
    description: t`Are you sure you want to remove ${username} from the group?`,
    primaryText: t`Remove`,
    onPrimary: () =>
      removeRecipient(channelId, user.id).then(
        () => ToastStore.success(t`Removed from group`),
        (error) =>
          alertFailure(
            error,
            t`Failed to remove from group`,
            <Trans>
              We couldn't remove the user from the group at this time. <strong>{username}</strong> is still in the
              group.
            </Trans>,
          ),
      ),
  });
}

export function confirmMakeGroupOwner(channelId: Id, user: UserRecord) {
  const username = user.tag;
  return openConfirm({
    title: t`Transfer Ownership`,
    description: t`Are you sure you want to make ${username} the group owner? You will lose owner privileges.`,
    primaryText: t`Transfer Ownership`,
    onPrimary: () =>
      updateChannel(channelId, { owner_id: user.id }).then(
        () => ToastStore.success(t`Ownership transferred`),
        (error) =>
          alertFailure(
            error,
            t`Failed to transfer ownership`,
            <Trans>
              Ownership could not be transferred to <strong>{username}</strong> at this time.
            </Trans>,
          ),
      ),
  });
}
