import { observer } from "mobx-react-lite";
import { Permissions } from "@/core/api/Permissions";
import { DeveloperOptionsStore } from "@/core/settings/DeveloperOptionsStore";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { PermissionStore } from "@/stores/permissions/PermissionStore";
import { ChannelTextarea } from "./ChannelTextarea";

/** The foot of a channel: the composer, with what the user may do there. */
export const ChannelTextareaContainer = observer(function ChannelTextareaContainer(props: { channel: ChannelRecord }) {
  const { channel } = props;
  const can = (permission: bigint) => channel.isPrivate() || PermissionStore.can(permission, channel);
  const disabled = DeveloperOptionsStore.forceNoSendMessages || !can(Permissions.SEND_MESSAGES);
  const canAttachFiles = !disabled && !DeveloperOptionsStore.forceNoAttachFiles && can(Permissions.ATTACH_FILES);
  return <ChannelTextarea channel={channel} disabled={disabled} canAttachFiles={canAttachFiles} />;
});
