import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import type { PermissionCategory, PermissionEntry } from "@/stores/permissions/permissionCategories";
import { WarningAlert } from "@/uikit/indicators/WarningAlert";
import { useSettingsContentKey } from "@/uikit/settings/useSettingsContentKey";
import { classes } from "@/uikit/styles/classes";
import { PermissionLayoutStore } from "./PermissionLayoutStore";
import styles from "./PermissionList.module.css";
import { PermissionToolbar } from "./PermissionToolbar";
import type { PermissionLock } from "./permissionRules";

interface PermissionListProps {
  /** The categories that match the search. */
  categories: readonly PermissionCategory[];
  search: string;
  onSearchChange: (search: string) => void;
  getLock: (flag: bigint) => PermissionLock;
  /** In the dense layout, `entry` has no description. `lockReason` is set if the permission is locked. */
  renderRow: (entry: PermissionEntry, lockReason: string | undefined) => ReactNode;
}

/** The permissions of a role or an overwrite, below a toolbar. */
export const PermissionList = observer(function PermissionList({
  categories,
  getLock,
  renderRow,
  ...toolbar
}: PermissionListProps) {
  const { isComfy, isDense, isGrid } = PermissionLayoutStore;
  useSettingsContentKey(`${isComfy}-${isGrid}`);
  return (
    <div className={styles.list}>
      <PermissionToolbar {...toolbar} />
      {categories.map(({ title, permissions }) => (
        <section key={title} className={styles.category}>
          <h4 className={styles.title}>{title}</h4>
          <div className={classes(styles.rows, isDense && styles.dense, isGrid && styles.grid)}>
            {permissions.map((entry) => {
              const { reason, warning } = getLock(entry.flag);
              return (
                <div key={entry.id}>
                  {renderRow(isComfy ? entry : { ...entry, description: undefined }, reason)}
                  {warning && <WarningAlert className={styles.warning}>{warning}</WarningAlert>}
                </div>
              );
            })}
          </div>
        </section>
      ))}
      {categories.length === 0 && <p role="status" className={styles.nothing}>{t`No permissions found`}</p>}
    </div>
  );
});
