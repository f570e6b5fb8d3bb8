import { t } from "@lingui/core/macro";
import { SignOutIcon } from "@phosphor-icons/react/dist/csr/SignOut";
import { observer } from "mobx-react-lite";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { confirmLeaveGroup } from "@/stores/channels/conversationActions";
import { MenuItem } from "@/uikit/menus/MenuItem";

export const LeaveGroupMenuItem = observer(function LeaveGroupMenuItem({ channel }: { channel: ChannelRecord }) {
  return (
    <MenuItem danger icon={<SignOutIcon weight="fill" />} onClick={() => void confirmLeaveGroup(channel.id)}>
      {t`Leave Group`}
    </MenuItem>
  );
});
