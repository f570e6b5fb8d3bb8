import { t } from "@lingui/core/macro";
import { TagIcon } from "@phosphor-icons/react/dist/csr/Tag";
import { observer } from "mobx-react-lite";
import { Permissions } from "@/core/api/Permissions";
import type { Id } from "@/core/wire/common";
import { RoleDot } from "@/features/community-settings/permissions/RoleDot";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { GuildMemberStore } from "@/stores/members/GuildMemberStore";
import { PermissionStore } from "@/stores/permissions/PermissionStore";
import { MenuGroup } from "@/uikit/menus/MenuGroup";
import { MenuItem } from "@/uikit/menus/MenuItem";
import { MenuItemSubmenu } from "@/uikit/menus/MenuItemSubmenu";
import { AddRoleMenu } from "./AddRoleMenu";

/** The "Roles" submenu: all roles as checkboxes if the user may manage roles, otherwise the member's own. */
export const MemberRolesMenu = observer(function MemberRolesMenu({ guildId, userId }: { guildId: Id; userId: Id }) {
  const member = GuildMemberStore.getMember(guildId, userId);
  const canEdit = PermissionStore.can(Permissions.MANAGE_ROLES, { guildId });
  const roles = canEdit ? GuildStore.getGuildRoles(guildId) : (member?.getSortedRoles() ?? []);
  if (!member || roles.length === 0) return null;
  return (
    <MenuItemSubmenu
      label={t`Roles`}
      icon={<TagIcon weight="fill" />}
      render={() =>
        canEdit ? (
          <AddRoleMenu guildId={guildId} userId={userId} />
        ) : (
          <MenuGroup>
            {roles.map(({ id, name, color }) => (
              <MenuItem key={id} icon={<RoleDot color={color} />} closeOnSelect={false}>
                {name}
              </MenuItem>
            ))}
          </MenuGroup>
        )
      }
    />
  );
});
