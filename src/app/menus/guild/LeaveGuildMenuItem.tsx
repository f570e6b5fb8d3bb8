import { t } from "@lingui/core/macro";
import { SignOutIcon } from "@phosphor-icons/react/dist/csr/SignOut";
import { observer } from "mobx-react-lite";
import type { Id } from "@/core/wire/common";
import { confirmLeaveGuild } from "@/features/community-settings/confirmLeaveGuild";
import { MenuItem } from "@/uikit/menus/MenuItem";

export const LeaveGuildMenuItem = observer(function LeaveGuildMenuItem({ guildId }: { guildId: Id }) {
  return (
    <MenuItem danger icon={<SignOutIcon weight="fill" />} onClick={() => confirmLeaveGuild(guildId)}>
      {t`Leave Community`}
    </MenuItem>
  );
});
