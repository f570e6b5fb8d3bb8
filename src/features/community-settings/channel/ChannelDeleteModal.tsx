import { t } from "@lingui/core/macro";
import { Trans } from "@lingui/react/macro";
import { observer } from "mobx-react-lite";
import { useEffect } from "react";
import type { Id } from "@/core/wire/common";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { deleteChannel } from "@/stores/channels/channelActions";
import { describeLostInvites } from "@/stores/invites/describeLostInvites";
import { ConfirmModal } from "@/uikit/modals/ConfirmModal";
import { useCloseModal } from "@/uikit/modals/ModalContext";
import { ToastStore } from "@/uikit/toasts/ToastStore";

export const ChannelDeleteModal = observer(function ChannelDeleteModal({ channelId }: { channelId: Id }) {
  const close = useCloseModal();
  const channel = ChannelStore.getChannel(channelId);
  useEffect(() => {
    if (!channel) close();
  });
  if (!channel) return null;

  const { name } = channel;
  const isCategory = channel.isGuildCategory();
  const title = isCategory ? t`Delete category` : t`Delete channel`;
  async function confirm() {
    // The channel's settings close by themselves once the channel is deleted.
    await deleteChannel(channelId);
    ToastStore.success(isCategory ? t`Category deleted` : t`Channel deleted`);
  }
  return (
    <ConfirmModal
      title={title}
      description={
        <>
          <Trans>
            Are you sure you want to delete <strong>{name}</strong>? This cannot be undone.
          </Trans>{" "}
          {describeLostInvites(channel)}
        </>
      }
      primaryText={title}
      onPrimary={confirm}
    />
  );
});
