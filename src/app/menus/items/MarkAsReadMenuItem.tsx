import { t } from "@lingui/core/macro";
import { CheckIcon } from "@phosphor-icons/react/dist/csr/Check";
import { observer } from "mobx-react-lite";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { ReadStateStore } from "@/stores/readStates/ReadStateStore";
import { ackChannel } from "@/stores/readStates/readStateActions";
import { useIsMenuSheet } from "@/uikit/menus/MenuContext";
import { MenuItem } from "@/uikit/menus/MenuItem";

export const MarkAsReadMenuItem = observer(function MarkAsReadMenuItem({
  channel: { id },
}: {
  channel: ChannelRecord;
}) {
  const hasUnread = ReadStateStore.hasUnread(id) || ReadStateStore.getMentionCount(id) > 0;
  // A sheet has no room for what can't be chosen.
  if (useIsMenuSheet() && !hasUnread) return null;
  return (
    <MenuItem disabled={!hasUnread} icon={<CheckIcon weight="bold" />} onClick={() => ackChannel(id, true)}>
      {t`Mark as Read`}
    </MenuItem>
  );
});
