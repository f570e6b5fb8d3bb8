import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { useState } from "react";
import type { Id } from "@/core/wire/common";
import { getPermissionCategories } from "@/stores/permissions/permissionCategories";
import { Button } from "@/uikit/buttons/Button";
import { Switch } from "@/uikit/inputs/Switch";
import { SettingsSection } from "@/uikit/settings/SettingsSection";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import styles from "../permissions/Editor.module.css";
import { PermissionLayoutStore } from "../permissions/PermissionLayoutStore";
import { PermissionList } from "../permissions/PermissionList";
import { filterCategories, holds } from "../permissions/permissionRules";
import type { RoleDrafts } from "./RoleDrafts";
import { getRolePermissionLocks } from "./roleLocks";

export const RolePermissions = observer(function RolePermissions({
  drafts,
  roleId,
}: {
  drafts: RoleDrafts;
  roleId: Id;
}) {
  const [search, setSearch] = useState("");
  const { guild } = drafts;
  const role = drafts.getRole(roleId);
  if (!guild || !role) return null;

  const { isDense } = PermissionLayoutStore;
  return (
    <SettingsSection id="role-permissions" title={t`Permissions`}>
      <div className={styles.line}>
        <p>{t`Use this button to quickly clear all permissions.`}</p>
        <Button
          compact
          variant="secondary"
          disabled={drafts.isLocked(role)}
          onClick={() => drafts.clearPermissions(roleId)}
        >
          {t`Clear Permissions`}
        </Button>
      </div>
      <PermissionList
        categories={filterCategories(getPermissionCategories(), search)}
        search={search}
        onSearchChange={setSearch}
        getLock={getRolePermissionLocks(guild, roleId)}
        renderRow={({ flag, title, description }, lockReason) => (
          <Tooltip text={lockReason ?? ""}>
            <div>
              <Switch
                label={title}
                description={description}
                compact={isDense}
                disabled={Boolean(lockReason)}
                value={holds(role.permissions, flag)}
                onChange={() => drafts.togglePermission(roleId, flag)}
              />
            </div>
          </Tooltip>
        )}
      />
    </SettingsSection>
  );
});
