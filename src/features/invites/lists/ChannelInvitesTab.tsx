import { t } from "@lingui/core/macro";
import { UserPlusIcon } from "@phosphor-icons/react/dist/csr/UserPlus";
import { observer } from "mobx-react-lite";
import type { Id } from "@/core/wire/common";
import { openInviteModal } from "@/open/invites";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { InviteStore } from "@/stores/invites/InviteStore";
import { canInviteToChannel } from "@/stores/invites/inviteCapability";
import { Button } from "@/uikit/buttons/Button";
import { StatusSlate } from "@/uikit/indicators/StatusSlate";
import { FetchedListView } from "@/uikit/layout/FetchedListView";
import { DisableInvitesButton } from "./DisableInvitesButton";
import { InviteList } from "./InviteList";
import styles from "./InviteList.module.css";
import { useRefreshedList } from "./inviteLists";

export const ChannelInvitesTab = observer(function ChannelInvitesTab({ channelId }: { channelId: Id }) {
  const list = useRefreshedList(InviteStore.channelInvites.get(channelId));
  const guildId = ChannelStore.getChannel(channelId)?.guildId;
  const canInvite = canInviteToChannel(channelId, guildId);
  const create = () => void openInviteModal({ channelId });

  return (
    <div className={styles.page}>
      <p>{t`Manage invites for this channel.`}</p>
      <div className={styles.actions}>
        <Button small fitContent disabled={!canInvite} onClick={create}>
          {t`Create Invite`}
        </Button>
        {guildId && <DisableInvitesButton guildId={guildId} />}
      </div>
      <FetchedListView
        list={list}
        empty={
          <StatusSlate
            Icon={UserPlusIcon}
            title={t`No invite links`}
            description={t`This channel doesn't have any invite links yet. Create one to invite people to this channel.`}
            actions={canInvite ? [{ text: t`Create Invite`, onClick: create }] : []}
          />
        }
        errorTitle={t`Failed to load invites`}
        errorDescription={t`There was an error loading the invite links for this channel. Please try again.`}
        retryText={t`Try Again`}
      >
        {(invites) => <InviteList invites={invites} />}
      </FetchedListView>
    </div>
  );
});
