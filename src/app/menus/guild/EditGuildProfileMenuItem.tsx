import { t } from "@lingui/core/macro";
import { UserCircleIcon } from "@phosphor-icons/react/dist/csr/UserCircle";
import { observer } from "mobx-react-lite";
import type { Id } from "@/core/wire/common";
import { showUserSettingsTab } from "@/open/settings";
import { MenuItem } from "@/uikit/menus/MenuItem";

export const EditGuildProfileMenuItem = observer(function EditGuildProfileMenuItem({ guildId }: { guildId: Id }) {
  return (
    <MenuItem
      icon={<UserCircleIcon weight="fill" />}
      onClick={() => showUserSettingsTab("my_profile", guildId)}
    >{t`Edit Community Profile`}</MenuItem>
  );
});
