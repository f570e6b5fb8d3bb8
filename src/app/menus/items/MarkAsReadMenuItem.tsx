import { t } from "@lingui/core/macro";
import { CheckIcon } from "@phosphor-icons/react/dist/csr/Check";
import { observer } from "mobx-react-lite";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { ReadStateStore } from "@/stores/readStates/ReadStateStore";
import { useIsMenuSheet } from "@/uikit/menus/MenuContext";
import { MenuItem } from "@/uikit/menus/MenuItem";
import { ToastStore } from "@/uikit/toasts/ToastStore";

export const MarkAsReadMenuItem = observer(function MarkAsReadMenuItem({
  channel: { id },
}: {
  channel: ChannelRecord;
}) {
  const hasUnread = ReadStateStore.hasUnread(id);
  const isSheet = useIsMenuSheet();
  // Sheets leave out disabled entries.
  if (isSheet && !hasUnread) return null;

  function markAsRead() {
    ReadStateStore.ack(id);
    // The channel list, which shows the change, may be covered by another sheet.
    if (isSheet) ToastStore.success(t`Marked as read`);
  }

  return (
    <MenuItem disabled={!hasUnread} icon={<CheckIcon weight="bold" />} onClick={markAsRead}>
      {t`Mark as Read`}
    </MenuItem>
  );
});
