import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { Permissions } from "@/core/api/Permissions";
import type { Id } from "@/core/wire/common";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { PermissionStore } from "@/stores/permissions/PermissionStore";
import { UserStore } from "@/stores/users/UserStore";
import { Button } from "@/uikit/buttons/Button";
import { confirmToggleInvites } from "./confirmToggleInvites";

/** Pauses or resumes all invites of a community. Only shown to users who may manage it. */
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

  return (
    <>
      <Button small fitContent variant={isPaused ? "primary" : "secondary"} onClick={() => confirmToggleInvites(guild)}>
        {isPaused ? t`Resume Invites` : t`Pause Invites`}
      </Button>
      {isPaused && <p>{t`Invites to this community are paused.`}</p>}
    </>
  );
});
