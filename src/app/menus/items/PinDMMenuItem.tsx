import { t } from "@lingui/core/macro";
import { PushPinIcon } from "@phosphor-icons/react/dist/csr/PushPin";
import { observer } from "mobx-react-lite";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { togglePinned } from "@/stores/channels/conversationActions";
import { MenuItem } from "@/uikit/menus/MenuItem";

export const PinDMMenuItem = observer(function PinDMMenuItem({ channel }: { channel: ChannelRecord }) {
  const [pin, unpin] = channel.isGroupDM() ? [t`Pin Group DM`, t`Unpin Group DM`] : [t`Pin DM`, t`Unpin DM`];
  return (
    <MenuItem icon={<PushPinIcon weight="fill" />} onClick={() => void togglePinned(channel)}>
      {channel.isPinned ? unpin : pin}
    </MenuItem>
  );
});
