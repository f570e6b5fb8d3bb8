import { t } from "@lingui/core/macro";
import { UserPlusIcon } from "@phosphor-icons/react/dist/csr/UserPlus";
import { observer } from "mobx-react-lite";
import type { Id } from "@/core/wire/common";
import { InviteStore } from "@/stores/invites/InviteStore";
import { StatusSlate } from "@/uikit/indicators/StatusSlate";
import { FetchedListView } from "@/uikit/layout/FetchedListView";
import { DisableInvitesButton } from "./DisableInvitesButton";
import { InviteList } from "./InviteList";
import styles from "./InviteList.module.css";
import { useRefreshedList } from "./inviteLists";

export const GuildInvitesTab = observer(function GuildInvitesTab({ guildId }: { guildId: Id }) {
  const list = useRefreshedList(InviteStore.guildInvites.get(guildId));

  return (
    <div className={styles.page}>
      <p>{t`View all invites for this community. To create a new invite, go to a channel and use the invite button.`}</p>
      <div className={styles.actions}>
        <DisableInvitesButton guildId={guildId} />
      </div>
      <FetchedListView
        list={list}
        empty={
          <StatusSlate
            Icon={UserPlusIcon}
            title={t`No invite links`}
            description={t`This community doesn't have any invite links yet. Go to a channel and create an invite to invite people.`}
          />
        }
        errorTitle={t`Failed to load invites`}
        errorDescription={t`There was an error loading the invites. Please try again.`}
      >
        {(invites) => <InviteList invites={invites} showChannel />}
      </FetchedListView>
    </div>
  );
});
