import { t } from "@lingui/core/macro";
import { XIcon } from "@phosphor-icons/react/dist/csr/X";
import { observer } from "mobx-react-lite";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { confirmCloseDM } from "@/stores/channels/conversationActions";
import { MenuItem } from "@/uikit/menus/MenuItem";

export const CloseDMMenuItem = observer(function CloseDMMenuItem({
  channel,
  danger,
}: {
  channel: ChannelRecord;
  danger?: boolean;
}) {
  return (
    <MenuItem
      danger={danger}
      icon={<XIcon weight="bold" />}
      onClick={() => void confirmCloseDM(channel)}
    >{t`Close DM`}</MenuItem>
  );
});
