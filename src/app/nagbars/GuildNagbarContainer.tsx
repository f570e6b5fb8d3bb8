import { t } from "@lingui/core/macro";
import { Trans } from "@lingui/react/macro";
import { observer } from "mobx-react-lite";
import { Permissions } from "@/core/api/Permissions";
import { RuntimeConfigStore } from "@/core/instance/RuntimeConfigStore";
import { openExternalUrl } from "@/core/shell/NativeUtils";
import { openUserSettings } from "@/open/settings";
import type { GuildRecord } from "@/stores/guilds/GuildRecord";
import { toggleInvites } from "@/stores/guilds/guildActions";
import { NagbarStore } from "@/stores/nagbars/NagbarStore";
import { PermissionStore } from "@/stores/permissions/PermissionStore";
import { openConfirm } from "@/uikit/modals/dialogs";
import type { GuildNagbarType } from "./chooseGuildNagbars";
import { Nagbar } from "./Nagbar";

interface GuildNagbarContainerProps {
  nagbars: readonly GuildNagbarType[];
  guild: GuildRecord;
}

export const GuildNagbarContainer = observer(function GuildNagbarContainer(props: GuildNagbarContainerProps) {
  const { id: guildId, name } = props.guild;
  const canManage = PermissionStore.can(Permissions.MANAGE_GUILD, { guildId });
  const confirmEnable = () =>
    openConfirm({
      title: t`Enable invites for this community`,
      description: t`Are you sure you want to enable invites? This will allow users to join this community through invite links again.`,
      primaryText: t`Enable`,
      primaryVariant: "primary",
      onPrimary: () => toggleInvites(guildId, false),
    });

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
      {props.nagbars.includes("mfa-required") && (
        <Nagbar
          tone="warning"
          message={t`Turn on two-factor authentication to moderate here.`}
          action={{
            text: t`Open Settings`,
            run: () => openUserSettings({ initialTab: "account_security", initialSubtab: "security" }),
          }}
        />
      )}
      {props.nagbars.includes("invites-disabled") && (
        <Nagbar
          tone="warning"
          message={
            <Trans>
              Invites to <strong>{name}</strong> are currently disabled
            </Trans>
          }
          action={canManage ? { text: t`Enable Invites Again`, run: confirmEnable } : undefined}
          onDismiss={() => NagbarStore.dismissInvitesDisabled(guildId)}
        />
      )}
    </>
  );
});
