import { t } from "@lingui/core/macro";
import { GearIcon } from "@phosphor-icons/react/dist/csr/Gear";
import { PlusIcon } from "@phosphor-icons/react/dist/csr/Plus";
import { observer } from "mobx-react-lite";
import { Permissions } from "@/core/api/Permissions";
import type { Id } from "@/core/wire/common";
import { openChannelSettings } from "@/open/channels";
import { openChannelCreate } from "@/open/navigation";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { PermissionStore } from "@/stores/permissions/PermissionStore";
import { NavRowButton } from "@/uikit/layout/NavRowButton";
import { InviteRowButton } from "./InviteRowButton";

/** The hover buttons of a channel or category. */
export const ChannelActions = observer(function ChannelActions({
  channel,
  guildId,
}: {
  channel: ChannelRecord;
  guildId: Id;
}) {
  const isCategory = channel.isGuildCategory();
  const canManage =
    PermissionStore.can(Permissions.MANAGE_CHANNELS, channel) &&
    PermissionStore.can(Permissions.MANAGE_CHANNELS, { guildId });
  return (
    <>
      <InviteRowButton channel={channel} label={t`Invite Members`} />
      {canManage && isCategory && (
        <NavRowButton
          aria-label={t`Create Channel`}
          onPointerEnter={openChannelCreate.preload}
          onClick={() => void openChannelCreate({ guildId, parentId: channel.id })}
        >
          <PlusIcon size={16} weight="bold" />
        </NavRowButton>
      )}
      {canManage && (
        <NavRowButton
          aria-label={isCategory ? t`Edit Category` : t`Channel Settings`}
          onPointerEnter={openChannelSettings.preload}
          onClick={() => void openChannelSettings({ channelId: channel.id })}
        >
          <GearIcon size={16} weight="fill" />
        </NavRowButton>
      )}
    </>
  );
});
