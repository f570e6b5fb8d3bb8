import { t } from "@lingui/core/macro";
import { GearIcon } from "@phosphor-icons/react/dist/csr/Gear";
import { observer } from "mobx-react-lite";
import { openChannelSettings } from "@/open/channels";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { getChannelActions } from "@/stores/channels/getChannelActions";
import { MenuItem } from "@/uikit/menus/MenuItem";

export const EditChannelMenuItem = observer(function EditChannelMenuItem({ channel }: { channel: ChannelRecord }) {
  if (!getChannelActions(channel).canOpenSettings) return null;
  return (
    <MenuItem icon={<GearIcon weight="fill" />} onClick={() => void openChannelSettings({ channelId: channel.id })}>
      {channel.isGuildCategory() ? t`Edit Category` : t`Edit Channel`}
    </MenuItem>
  );
});
