import { t } from "@lingui/core/macro";
import { Trans } from "@lingui/react/macro";
import { ME } from "@/core/api/constants";
import type { FetchedList } from "@/core/http/FetchedList";
import type { Id } from "@/core/wire/common";
import type { Ban } from "@/core/wire/guilds";
import { unbanMember } from "@/stores/guilds/guildActions";
import { getNameWithTag } from "@/stores/users/getNameWithTag";
import { UserRecord } from "@/stores/users/UserRecord";
import { openConfirm } from "@/uikit/modals/dialogs";
import { toastOutcome } from "../moderation/moderation";

export interface BanProps {
  ban: Ban;
  onRevoke: () => void;
}

export function confirmRevokeBan(guildId: Id, { user }: Ban, bans: FetchedList<Ban>) {
  const { id } = user;
  const username = getNameWithTag(new UserRecord(user), ME);
  return openConfirm({
    title: t`Revoke Ban`,
    description: (
      <Trans>
        Are you sure you want to revoke the ban for <strong>{username}</strong>? They will be able to rejoin the
        community.
      </Trans>
    ),
    primaryText: t`Revoke Ban`,
    async onPrimary() {
      const success = t`Successfully revoked ban for ${username}`;
      if (await toastOutcome(unbanMember(guildId, id), success, t`Failed to revoke ban. Please try again.`))
        bans.update((items) => items.filter((ban) => ban.user.id !== id));
      // After a failure, too: somebody else may have revoked it.
      void bans.refresh();
    },
  });
}
