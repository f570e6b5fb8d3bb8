import { observer } from "mobx-react-lite";
import { AddRoleButton } from "@/avatars/AddRoleButton";
import type { Id } from "@/core/wire/common";
import type { GuildRoleRecord } from "@/stores/guilds/GuildRoleRecord";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { canManageRole } from "@/stores/permissions/roleOrder";
import { UserStore } from "@/stores/users/UserStore";
import { RoleBadge } from "./RoleBadge";
import styles from "./RoleList.module.css";

interface RoleListProps {
  guildId: Id;
  userId: Id;
  /** The member's roles, in the order in which they are shown. */
  roles: readonly GuildRoleRecord[];
  /** Whether the user may manage roles in this community. */
  canManage: boolean;
}

export const RoleList = observer(function RoleList({ guildId, userId, roles, canManage }: RoleListProps) {
  const guild = GuildStore.getGuild(guildId);
  const ownId = UserStore.currentUserId;
  if (!guild || !ownId || (roles.length === 0 && !canManage)) return null;

  return (
    <ul className={styles.roles}>
      {roles.map((role) => (
        <RoleBadge
          key={role.id}
          role={role}
          userId={userId}
          canRemove={canManage && canManageRole(guild, ownId, role)}
        />
      ))}
      {canManage && (
        <li>
          <AddRoleButton guildId={guildId} userId={userId} variant="pill" />
        </li>
      )}
    </ul>
  );
});
