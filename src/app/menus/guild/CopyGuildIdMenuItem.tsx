import { t } from "@lingui/core/macro";
import { SnowflakeIcon } from "@phosphor-icons/react/dist/csr/Snowflake";
import { observer } from "mobx-react-lite";
import type { Id } from "@/core/wire/common";
import { MenuItem } from "@/uikit/menus/MenuItem";
import { copyToClipboard } from "@/uikit/util/copyToClipboard";

export const CopyGuildIdMenuItem = observer(function CopyGuildIdMenuItem({ guildId }: { guildId: Id }) {
  return (
    <MenuItem icon={<SnowflakeIcon />} onClick={() => void copyToClipboard(guildId)}>
      {t`Copy Guild ID`}
    </MenuItem>
  );
});
