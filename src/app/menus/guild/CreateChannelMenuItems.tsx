import { t } from "@lingui/core/macro";
import { FolderPlusIcon } from "@phosphor-icons/react/dist/csr/FolderPlus";
import { PlusCircleIcon } from "@phosphor-icons/react/dist/csr/PlusCircle";
import { observer } from "mobx-react-lite";
import { Permissions } from "@/core/api/Permissions";
import type { Id } from "@/core/wire/common";
import { openCategoryCreate, openChannelCreate } from "@/open/navigation";
import { PermissionStore } from "@/stores/permissions/PermissionStore";
import { MenuItem } from "@/uikit/menus/MenuItem";

export const CreateChannelMenuItems = observer(function CreateChannelMenuItems({ guildId }: { guildId: Id }) {
  if (!PermissionStore.can(Permissions.MANAGE_CHANNELS, { guildId })) return null;
  return (
    <>
      <MenuItem icon={<PlusCircleIcon weight="fill" />} onClick={() => void openChannelCreate({ guildId })}>
        {t`Create Channel`}
      </MenuItem>
      <MenuItem icon={<FolderPlusIcon weight="fill" />} onClick={() => void openCategoryCreate({ guildId })}>
        {t`Create Category`}
      </MenuItem>
    </>
  );
});
