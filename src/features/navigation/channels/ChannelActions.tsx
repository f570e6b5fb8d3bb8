import { t } from "@lingui/core/macro";
import { GearIcon } from "@phosphor-icons/react/dist/csr/Gear";
import { PlusIcon } from "@phosphor-icons/react/dist/csr/Plus";
import { observer } from "mobx-react-lite";
import type { Id } from "@/core/wire/common";
import { openChannelSettings } from "@/open/channels";
import { openChannelCreate } from "@/open/navigation";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { getChannelActions } from "@/stores/channels/getChannelActions";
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
  const { canArrange, canOpenSettings } = getChannelActions(channel);
  return (
    <>
      <InviteRowButton channel={channel} label={t`Invite Members`} />
      {canArrange && isCategory && (
        <NavRowButton
          aria-label={t`Create Channel`}
          onClick={() => void openChannelCreate({ guildId, parentId: channel.id })}
        >
          <PlusIcon size={16} weight="bold" />
        </NavRowButton>
      )}
      {canOpenSettings && (
        <NavRowButton
          aria-label={isCategory ? t`Edit Category` : t`Channel Settings`}
          onClick={() => void openChannelSettings({ channelId: channel.id })}
        >
          <GearIcon size={16} weight="fill" />
        </NavRowButton>
      )}
    </>
  );
});
