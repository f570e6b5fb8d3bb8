import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { Permissions } from "@/core/api/Permissions";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { PermissionStore } from "@/stores/permissions/PermissionStore";
import type { UserProfileRecord } from "@/stores/users/UserProfileRecord";
import styles from "./ProfileCard.module.css";
import { RoleList } from "./RoleList";

export const ProfileRolesSection = observer(function ProfileRolesSection({ profile }: { profile: UserProfileRecord }) {
  const member = profile.guildMember;
  const roles = member?.getSortedRoles() ?? [];
  if (!member) return null;
  const { guildId, userId } = member;
  const canManage = PermissionStore.can(Permissions.MANAGE_ROLES, { guildId });
  if (roles.length === 0 && !(canManage && GuildStore.getGuildRoles(guildId).length > 0)) return null;
  return (
    <section>
      <h3 className={styles.label}>{t`Roles`}</h3>
      <RoleList guildId={guildId} userId={userId} roles={roles} canManage={canManage} />
    </section>
  );
});
