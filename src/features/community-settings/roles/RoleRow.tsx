import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import type { ComponentProps } from "react";
import type { Id } from "@/core/wire/common";
import { RoleDot } from "../permissions/RoleDot";
import { SubjectRow } from "../permissions/SubjectRow";
import type { RoleDrafts } from "./RoleDrafts";

interface RoleRowProps extends ComponentProps<"button"> {
  drafts: RoleDrafts;
  roleId: Id;
  isSelected?: boolean;
  hasCaret?: boolean;
}

export const RoleRow = observer(function RoleRow({ drafts, roleId, ...rest }: RoleRowProps) {
  const role = drafts.getRole(roleId);
  if (!role) return null;
  return (
    <SubjectRow
      {...rest}
      mark={<RoleDot color={role.color} />}
      name={role.name}
      lockReason={
        drafts.isLocked(role) ? t`You cannot edit this role because it is your highest role or above you` : undefined
      }
    />
  );
});
