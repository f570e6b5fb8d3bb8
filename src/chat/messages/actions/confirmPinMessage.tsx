import { t } from "@lingui/core/macro";
import { openConfirm } from "@/open/dialogs";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { pinMessage, unpinMessage } from "@/stores/messages/collections/pinActions";
import type { MessageRecord } from "@/stores/messages/MessageRecord";
import { MessageRow } from "../row/MessageRow";

/** Shows a message once more before it is pinned for all to see, or unpinned. */
export function confirmPinMessage(message: MessageRecord): void {
  const { channelId, id, pinned } = message;
  const channel = ChannelStore.getChannel(channelId);
  const question = pinned
    ? {
        title: t`Unpin Message`,
        description: t`Do you want to send this pin back to the future?`,
        primaryText: t`Unpin it`,
        onPrimary: () => unpinMessage(channelId, id),
      }
    : {
        title: t`Pin it. Pin it good.`,
        description: t`Pin this message to the channel for all to see. Unless ... you're chicken.`,
        primaryText: t`Pin it real good`,
        primaryVariant: "primary" as const,
        onPrimary: () => pinMessage(channelId, id),
      };
  void openConfirm({
    ...question,
    preview: channel && <MessageRow channel={channel} message={message} isPreview />,
  });
}
