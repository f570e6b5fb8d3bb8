import { t } from "@lingui/core/macro";
import type { MessageRecord } from "@/stores/messages/MessageRecord";
import { toggleSuppressEmbeds } from "@/stores/messages/messageActions";
import { openConfirm } from "@/uikit/modals/dialogs";
import { ToastStore } from "@/uikit/toasts/ToastStore";

/** Asks before hiding the previews of a message for everybody. */
export function confirmSuppressEmbeds({ channelId, id, flags }: MessageRecord): void {
  void openConfirm({
    title: t`Suppress Embeds`,
    description: t`Hide all previews of this message, for everybody?`,
    primaryText: t`Suppress Embeds`,
    onPrimary: async () => {
      try {
        await toggleSuppressEmbeds(channelId, id, flags);
      } catch {
        ToastStore.error(t`That didn't work. Please try again.`);
      }
    },
  });
}
