import { t } from "@lingui/core/macro";
import { UserPlusIcon } from "@phosphor-icons/react/dist/csr/UserPlus";
import { observer } from "mobx-react-lite";
import type { Id } from "@/core/wire/common";
import { openInviteModal } from "@/open/invites";
import { canInviteToChannel, findInviteChannelId } from "@/stores/invites/inviteCapability";
import { MenuItem } from "@/uikit/menus/MenuItem";

interface InvitePeopleMenuItemProps {
  guildId: Id | null | undefined;
  /** Defaults to the channel to which invites to the community lead. */
  channelId?: Id;
  label?: string;
}

export const InvitePeopleMenuItem = observer(function InvitePeopleMenuItem({
  guildId,
  channelId,
  label = t`Invite People`,
}: InvitePeopleMenuItemProps) {
  const targetId = channelId ?? (guildId && findInviteChannelId(guildId));
  if (!targetId || !canInviteToChannel(targetId, guildId)) return null;
  return (
    <MenuItem icon={<UserPlusIcon weight="fill" />} onClick={() => void openInviteModal({ channelId: targetId })}>
      {label}
    </MenuItem>
  );
});
