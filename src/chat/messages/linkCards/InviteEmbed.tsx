import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { InviteStore } from "@/stores/invites/InviteStore";
import { getInviteTarget } from "@/stores/invites/inviteState";
import { FetchedCard } from "./FetchedCard";
import { InviteCard } from "./InviteCard";
import { UnavailableCard } from "./UnavailableCard";

export const InviteEmbed = observer(function InviteEmbed({ code }: { code: string }) {
  const unknown = (
    <UnavailableCard
      title={t`Unknown Invite`}
      text={t`Try asking for a new invite.`}
      buttonText={t`Invite Unavailable`}
    />
  );
  return (
    <FetchedCard entries={InviteStore.invites} code={code} missing={unknown}>
      {(invite) => (getInviteTarget(invite) ? <InviteCard code={code} invite={invite} /> : unknown)}
    </FetchedCard>
  );
});
