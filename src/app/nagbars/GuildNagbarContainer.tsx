import { t } from "@lingui/core/macro";
import { Trans } from "@lingui/react/macro";
import { observer } from "mobx-react-lite";
import { Permissions } from "@/core/api/Permissions";
import { RuntimeConfigStore } from "@/core/instance/RuntimeConfigStore";
import { openExternalUrl } from "@/core/shell/NativeUtils";
import { confirmToggleInvites } from "@/features/invites/lists/confirmToggleInvites";
import type { GuildRecord } from "@/stores/guilds/GuildRecord";
import { NagbarStore } from "@/stores/nagbars/NagbarStore";
import { PermissionStore } from "@/stores/permissions/PermissionStore";
import type { GuildNagbarType } from "./chooseGuildNagbars";
import { Nagbar } from "./Nagbar";

interface GuildNagbarContainerProps {
  nagbars: readonly GuildNagbarType[];
  guild: GuildRecord;
}

export const GuildNagbarContainer = observer(function GuildNagbarContainer(props: GuildNagbarContainerProps) {
  const { id: guildId, name } = props.guild;
  const canManage = PermissionStore.can(Permissions.MANAGE_GUILD, { guildId });
  return (
    <>
      {props.nagbars.includes("staff-only") && (
        <Nagbar
          tone="danger"
          message={
            <Trans>
              <strong>{name}</strong> is currently only accessible to Nembra staff members
            </Trans>
          }
          action={{
            text: t`Manage Guild Features`,
            run: () => openExternalUrl(`${RuntimeConfigStore.adminEndpoint}/guilds/${guildId}?tab=features`),
          }}
        />
      )}
      {props.nagbars.includes("invites-disabled") && (
        <Nagbar
          tone="warning"
          message={
            <Trans>
              Invites to <strong>{name}</strong> are paused
            </Trans>
          }
          action={canManage ? { text: t`Resume Invites`, run: () => confirmToggleInvites(props.guild) } : undefined}
          onDismiss={() => NagbarStore.dismissInvitesDisabled(guildId)}
        />
      )}
    </>
  );
});
