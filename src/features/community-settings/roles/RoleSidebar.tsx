import { t } from "@lingui/core/macro";
import { ArrowsDownUpIcon } from "@phosphor-icons/react/dist/csr/ArrowsDownUp";
import { observer } from "mobx-react-lite";
import type { Id } from "@/core/wire/common";
import { Button } from "@/uikit/buttons/Button";
import styles from "../permissions/Editor.module.css";
import { CreateRoleButton } from "./CreateRoleButton";
import type { RoleDrafts, RoleListKind } from "./RoleDrafts";
import { confirmResetHoistOrder } from "./roleDialogs";
import { SortableRoleList } from "./SortableRoleList";

interface RoleSidebarProps {
  drafts: RoleDrafts;
  kind: RoleListKind;
  onKindChange: (kind: RoleListKind) => void;
  selectedId: Id | undefined;
  onSelect: (roleId: Id) => void;
  onCreated: (roleId: Id) => void;
}

/**
 * The list of roles. With the kind "position", it shows all roles by rank. With "hoist", it shows only the roles that
 * the member list uses as groups, in the order of these groups.
 */
export const RoleSidebar = observer(function RoleSidebar({ onKindChange, onCreated, ...list }: RoleSidebarProps) {
  const { drafts, kind } = list;
  const hasHoisted = drafts.getList("hoist").length > 0;
  const hasCustomHoistOrder = drafts.getList("position").some(({ hoistPosition }) => hoistPosition !== null);
  return (
    <>
      {kind === "position" ? (
        <div className={styles.listHeader}>
          <h3>{t`Roles`}</h3>
          <CreateRoleButton guildId={drafts.guildId} onCreated={onCreated} />
          {hasHoisted && (
            <Button
              small
              variant="secondary"
              leftIcon={<ArrowsDownUpIcon size={16} weight="bold" />}
              onClick={() => onKindChange("hoist")}
            >
              {t`Custom Hoist Order`}
            </Button>
          )}
        </div>
      ) : (
        <div className={styles.listHeader}>
          <h3>{t`Hoist Order`}</h3>
          <Button small variant="secondary" onClick={() => onKindChange("position")}>
            {t`Back to Roles`}
          </Button>
          {hasCustomHoistOrder && (
            <Button small variant="secondary" onClick={() => confirmResetHoistOrder(drafts.guildId)}>
              {t`Reset to Default`}
            </Button>
          )}
          <p className={styles.hint}>{t`Drag roles to customize the order they appear in the member list.`}</p>
          {!hasHoisted && (
            <p
              className={styles.hint}
            >{t`No hoisted roles. Enable "Show this role separately" on a role to see it here.`}</p>
          )}
        </div>
      )}
      <SortableRoleList key={kind} {...list} />
    </>
  );
});
