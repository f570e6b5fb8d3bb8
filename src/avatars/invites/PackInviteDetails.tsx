import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import type { User } from "@/core/wire/users";
import type { InvitePack } from "@/stores/invites/inviteState";
import { UserRecord } from "@/stores/users/UserRecord";

export const PackInviteDetails = observer(function PackInviteDetails({
  pack,
  inviter,
}: {
  pack: InvitePack;
  inviter?: User;
}) {
  const creator = pack.creator.username;
  const inviterTag = inviter && new UserRecord(inviter).tag;
  return (
    <>
      <p dir="auto">{pack.description || t`No description provided.`}</p>
      <p>
        {t`Created by ${creator}`}
        {inviterTag && ` · ${t`Invited by ${inviterTag}`}`}
      </p>
      <p>{t`Accepting this invite installs the pack automatically.`}</p>
    </>
  );
});
