import { t } from "@lingui/core/macro";
import { ShieldIcon } from "@phosphor-icons/react/dist/csr/Shield";
import { observer } from "mobx-react-lite";
import type { Id } from "@/core/wire/common";
import { openGuildPrivacySettings } from "@/open/navigation";
import { MenuItem } from "@/uikit/menus/MenuItem";

export const GuildPrivacyMenuItem = observer(function GuildPrivacyMenuItem({ guildId }: { guildId: Id }) {
  return (
    <MenuItem icon={<ShieldIcon weight="fill" />} onClick={() => void openGuildPrivacySettings({ guildId })}>
      {t`Privacy Settings`}
    </MenuItem>
  );
});
