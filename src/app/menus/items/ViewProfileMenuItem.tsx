import { t } from "@lingui/core/macro";
import { UserIcon } from "@phosphor-icons/react/dist/csr/User";
import { observer } from "mobx-react-lite";
import type { Id } from "@/core/wire/common";
import { openUserProfile } from "@/open/people";
import type { UserRecord } from "@/stores/users/UserRecord";
import { MenuItem } from "@/uikit/menus/MenuItem";

export const ViewProfileMenuItem = observer(function ViewProfileMenuItem(props: {
  user: UserRecord;
  guildId?: Id | null;
}) {
  return (
    <MenuItem icon={<UserIcon weight="fill" />} onClick={() => openUserProfile(props.user.id, props.guildId)}>
      {t`View Profile`}
    </MenuItem>
  );
});
