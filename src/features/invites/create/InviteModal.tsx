import { t } from "@lingui/core/macro";
import { UserPlusIcon } from "@phosphor-icons/react/dist/csr/UserPlus";
import { observer } from "mobx-react-lite";
import type { Id } from "@/core/wire/common";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { Button } from "@/uikit/buttons/Button";
import { StatusSlate } from "@/uikit/indicators/StatusSlate";
import { useCloseModal } from "@/uikit/modals/ModalContext";
import { ModalFooter } from "@/uikit/modals/ModalFooter";
import { ModalHeader } from "@/uikit/modals/ModalHeader";
import { ModalRoot } from "@/uikit/modals/ModalRoot";
import { InviteLinkViews } from "./InviteLinkViews";

export const InviteModal = observer(function InviteModal({ channelId }: { channelId: Id }) {
  const close = useCloseModal();
  const channel = ChannelStore.getChannel(channelId);
  const guild = GuildStore.getGuild(channel?.guildId);

  return (
    <ModalRoot size="small" centered>
      {channel && guild ? (
        <InviteLinkViews key={channelId} channel={channel} guild={guild} />
      ) : (
        <>
          <ModalHeader title={t`Invite friends`} />
          <StatusSlate Icon={UserPlusIcon} title={t`There are no channels available to create an invite for.`} />
          <ModalFooter>
            <Button small variant="secondary" onClick={close}>
              {t`Close`}
            </Button>
          </ModalFooter>
        </>
      )}
    </ModalRoot>
  );
});
