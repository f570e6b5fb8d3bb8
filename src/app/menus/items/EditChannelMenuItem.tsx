import { t } from "@lingui/core/macro";
import { GearIcon } from "@phosphor-icons/react/dist/csr/Gear";
import { observer } from "mobx-react-lite";
import { Permissions } from "@/core/api/Permissions";
import { openChannelSettings } from "@/open/channels";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { PermissionStore } from "@/stores/permissions/PermissionStore";
import { MenuItem } from "@/uikit/menus/MenuItem";
import { getChannelSettingsTabs } from "../../settings/channelSettingsTabs";

export const EditChannelMenuItem = observer(function EditChannelMenuItem({ channel }: { channel: ChannelRecord }) {
  if (!PermissionStore.can(Permissions.MANAGE_CHANNELS, channel)) return null;
  if (!getChannelSettingsTabs(channel.id).some(({ isShown }) => isShown())) return null;
  return (
    <MenuItem icon={<GearIcon weight="fill" />} onClick={() => void openChannelSettings({ channelId: channel.id })}>
      {channel.isGuildCategory() ? t`Edit Category` : t`Edit Channel`}
    </MenuItem>
  );
});
