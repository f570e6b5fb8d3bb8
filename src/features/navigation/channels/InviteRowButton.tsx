import { UserPlusIcon } from "@phosphor-icons/react/dist/csr/UserPlus";
import { observer } from "mobx-react-lite";
import { openInviteModal } from "@/open/invites";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { canInviteToChannel } from "@/stores/invites/inviteCapability";
import { NavRowButton } from "@/uikit/layout/NavRowButton";

/** A hover button that invites people to a channel. Draws nothing for categories, or if the user may not invite. */
export const InviteRowButton = observer(function InviteRowButton({
  channel,
  label,
}: {
  channel: ChannelRecord;
  label: string;
}) {
  if (channel.isGuildCategory() || !canInviteToChannel(channel.id, channel.guildId)) return null;
  return (
    <NavRowButton aria-label={label} onClick={() => void openInviteModal({ channelId: channel.id })}>
      <UserPlusIcon size={16} weight="fill" />
    </NavRowButton>
  );
});
