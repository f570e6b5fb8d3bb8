import { t } from "@lingui/core/macro";
import { TrashIcon } from "@phosphor-icons/react/dist/csr/Trash";
import { observer } from "mobx-react-lite";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { deleteChannel } from "@/stores/channels/channelActions";
import { getChannelActions } from "@/stores/channels/getChannelActions";
import { describeLostInvites } from "@/stores/invites/describeLostInvites";
import { toastFailure } from "@/uikit/forms/toastFailure";
import { MenuItem } from "@/uikit/menus/MenuItem";
import { openConfirm } from "@/uikit/modals/dialogs";
import { ToastStore } from "@/uikit/toasts/ToastStore";

function confirmDeleteChannel(channel: ChannelRecord) {
  const channelName = channel.name || t`this channel`;
  void openConfirm({
    title: channel.isGuildVoice() ? t`Delete Voice Channel` : t`Delete Text Channel`,
    description: `${t`Are you sure you want to delete #${channelName}? This cannot be undone.`} ${describeLostInvites(channel)}`,
    primaryText: t`Delete Channel`,
    onPrimary: () =>
      deleteChannel(channel.id).then(
        () => ToastStore.success(t`Channel deleted`),
        (error) => toastFailure(error, t`Failed to delete channel`),
      ),
  });
}

export const DeleteChannelMenuItem = observer(function DeleteChannelMenuItem({ channel }: { channel: ChannelRecord }) {
  if (!getChannelActions(channel).canDelete) return null;
  return (
    <MenuItem danger icon={<TrashIcon weight="fill" />} onClick={() => confirmDeleteChannel(channel)}>
      {t`Delete Channel`}
    </MenuItem>
  );
});
