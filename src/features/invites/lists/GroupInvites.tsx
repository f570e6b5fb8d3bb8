import { t } from "@lingui/core/macro";
import { LockIcon } from "@phosphor-icons/react/dist/csr/Lock";
import { TicketIcon } from "@phosphor-icons/react/dist/csr/Ticket";
import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import type { Id } from "@/core/wire/common";
import type { Invite } from "@/core/wire/invites";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { InviteStore } from "@/stores/invites/InviteStore";
import { UserStore } from "@/stores/users/UserStore";
import { StatusSlate } from "@/uikit/indicators/StatusSlate";
import { FetchedListView } from "@/uikit/layout/FetchedListView";
import { useRefreshedList } from "./inviteLists";

interface GroupInvitesProps {
  channelId: Id;
  children: (invites: readonly Invite[]) => ReactNode;
}

/** Loads a group's invites, which only its owner can see. */
export const GroupInvites = observer(function GroupInvites({ channelId, children }: GroupInvitesProps) {
  const list = useRefreshedList(InviteStore.channelInvites.get(channelId));
  if (ChannelStore.getChannel(channelId)?.ownerId !== UserStore.currentUserId) {
    return <StatusSlate Icon={LockIcon} title={t`Only the group owner can manage invites.`} />;
  }
  return (
    <FetchedListView
      list={list}
      empty={<StatusSlate Icon={TicketIcon} title={t`No invites created`} />}
      skeleton={<StatusSlate Icon={TicketIcon} title={t`Loading invites...`} />}
      errorTitle={t`Failed to load invites`}
      errorDescription={
        MobileLayoutStore.enabled
          ? t`Failed to load invites. Please try again.`
          : t`We couldn't load the invites at this time.`
      }
    >
      {children}
    </FetchedListView>
  );
});
