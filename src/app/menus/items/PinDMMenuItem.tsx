import { t } from "@lingui/core/macro";
import { PushPinIcon } from "@phosphor-icons/react/dist/csr/PushPin";
import { observer } from "mobx-react-lite";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { togglePinned } from "@/stores/channels/conversationActions";
import { useIsMenuSheet } from "@/uikit/menus/MenuContext";
import { MenuItem } from "@/uikit/menus/MenuItem";

export const PinDMMenuItem = observer(function PinDMMenuItem({ channel }: { channel: ChannelRecord }) {
  const isSheet = useIsMenuSheet();
  const [pin, unpin] = channel.isGroupDM() ? [t`Pin Group DM`, t`Unpin Group DM`] : [t`Pin DM`, t`Unpin DM`];
  return (
    <MenuItem icon={<PushPinIcon weight="fill" />} onClick={() => void togglePinned(channel, isSheet)}>
      {channel.isPinned ? unpin : pin}
    </MenuItem>
  );
});
