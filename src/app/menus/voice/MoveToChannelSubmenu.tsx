import { ArrowsLeftRightIcon } from "@phosphor-icons/react/dist/csr/ArrowsLeftRight";
import { observer } from "mobx-react-lite";
import { Permissions } from "@/core/api/Permissions";
import type { Id } from "@/core/wire/common";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { canBeMovedTo } from "@/stores/members/canBeMovedTo";
import { PermissionStore } from "@/stores/permissions/PermissionStore";
import { MenuGroup } from "@/uikit/menus/MenuGroup";
import { MenuItem } from "@/uikit/menus/MenuItem";
import { MenuItemSubmenu } from "@/uikit/menus/MenuItemSubmenu";
import type { VoiceStateRecord } from "@/voice/state/VoiceStateManager";

interface MoveToChannelSubmenuProps {
  label: string;
  /** Where the user is now. */
  from: VoiceStateRecord;
  onMove: (channelId: Id) => void;
}

export const MoveToChannelSubmenu = observer(function MoveToChannelSubmenu({
  label,
  from,
  onMove,
}: MoveToChannelSubmenuProps) {
  const targets = ChannelStore.getListedChannels(from.guild_id).filter(
    (channel) =>
      channel.id !== from.channel_id &&
      canBeMovedTo(from.user_id, channel) &&
      PermissionStore.can(Permissions.CONNECT, { channelId: channel.id }),
  );
  if (targets.length === 0) return null;
  return (
    <MenuItemSubmenu
      label={label}
      icon={<ArrowsLeftRightIcon weight="bold" />}
      render={() => (
        <MenuGroup>
          {targets.map(({ id, name }) => (
            <MenuItem key={id} onClick={() => onMove(id)}>
              {name}
            </MenuItem>
          ))}
        </MenuGroup>
      )}
    />
  );
});
