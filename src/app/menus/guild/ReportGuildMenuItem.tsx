import { t } from "@lingui/core/macro";
import { FlagIcon } from "@phosphor-icons/react/dist/csr/Flag";
import { observer } from "mobx-react-lite";
import { openReportModal } from "@/open/reports";
import type { GuildRecord } from "@/stores/guilds/GuildRecord";
import { MenuItem } from "@/uikit/menus/MenuItem";

export const ReportGuildMenuItem = observer(function ReportGuildMenuItem({ guild }: { guild: GuildRecord }) {
  return (
    <MenuItem
      danger
      icon={<FlagIcon weight="fill" />}
      onClick={() => void openReportModal({ context: { type: "guild", guild } })}
    >{t`Report Community`}</MenuItem>
  );
});
