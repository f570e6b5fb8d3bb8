import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { Permissions } from "@/core/api/Permissions";
import type { Id } from "@/core/wire/common";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { toggleInvites } from "@/stores/guilds/guildActions";
import { PermissionStore } from "@/stores/permissions/PermissionStore";
import { UserStore } from "@/stores/users/UserStore";
import { Button } from "@/uikit/buttons/Button";
import { openConfirm } from "@/uikit/modals/dialogs";

/** Pauses or resumes all invites of a community, for those who manage it. */
export const DisableInvitesButton = observer(function DisableInvitesButton({ guildId }: { guildId: Id }) {
  const guild = GuildStore.getGuild(guildId);
  const user = UserStore.currentUser;
  if (!guild || !PermissionStore.can(Permissions.MANAGE_GUILD, { guildId })) return null;
  const isPaused = guild.features.has("INVITES_DISABLED");

  if (guild.isOwner(user?.id) && !user?.isClaimed()) {
    return (
      <>
        <Button small fitContent disabled variant="secondary">
          {t`Invites Locked`}
        </Button>
        <p>{t`Invites are locked for preview communities. Claim your account by setting an email and password to enable invites.`}</p>
      </>
    );
  }

  const confirm = () =>
    void openConfirm({
      title: isPaused ? t`Enable invites for this community` : t`Disable invites for this community`,
      description: isPaused
        ? t`Are you sure you want to enable invites? This will allow users to join this community through invite links again.`
        : t`Are you sure you want to disable invites? This will prevent new users from joining through invite links until you re-enable them. Existing members will not be affected.`,
      primaryText: isPaused ? t`Enable` : t`Disable`,
      primaryVariant: isPaused ? "primary" : "danger-primary",
      onPrimary: () => toggleInvites(guildId, !isPaused),
    });

  return (
    <>
      <Button small fitContent variant={isPaused ? "danger-primary" : "secondary"} onClick={confirm}>
        {isPaused ? t`Enable Invites` : t`Pause Invites`}
      </Button>
      {isPaused && <p>{t`Invites are currently disabled for this community.`}</p>}
    </>
  );
});
