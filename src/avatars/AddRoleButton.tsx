import { t } from "@lingui/core/macro";
import { PlusIcon } from "@phosphor-icons/react/dist/csr/Plus";
import { observer } from "mobx-react-lite";
import { Permissions } from "@/core/api/Permissions";
import type { Id } from "@/core/wire/common";
import { openAddRoleMenu } from "@/open/moderation";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { GuildMemberStore } from "@/stores/members/GuildMemberStore";
import { PermissionStore } from "@/stores/permissions/PermissionStore";
import { classes } from "@/uikit/styles/classes";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import styles from "./AddRoleButton.module.css";

interface AddRoleButtonProps {
  guildId: Id;
  userId: Id;
  variant?: "icon" | "pill";
  tooltipDelay?: number;
}

/** Opens the menu of a member's roles. Hidden if the user may not manage roles, or if the community has none. */
export const AddRoleButton = observer(function AddRoleButton({
  guildId,
  userId,
  variant = "icon",
  tooltipDelay,
}: AddRoleButtonProps) {
  const hasRoles = (GuildStore.getGuild(guildId)?.roles.size ?? 0) > 1;
  if (!hasRoles || !GuildMemberStore.getMember(guildId, userId)) return null;
  if (!PermissionStore.can(Permissions.MANAGE_ROLES, { guildId })) return null;
  const label = t`Add Role`;
  return (
    <Tooltip text={variant === "icon" ? label : ""} delay={tooltipDelay}>
      <button
        type="button"
        aria-label={label}
        aria-haspopup="menu"
        className={classes(styles.button, variant === "pill" && styles.pill)}
        onClick={(event) => void openAddRoleMenu(event, { guildId, userId }, { title: t`Manage Roles` })}
      >
        <PlusIcon size={variant === "icon" ? 18 : 12} weight="bold" />
        {variant === "pill" && label}
      </button>
    </Tooltip>
  );
});
