import { t } from "@lingui/core/macro";
import { FlagIcon } from "@phosphor-icons/react/dist/csr/Flag";
import { observer } from "mobx-react-lite";
import type { Id } from "@/core/wire/common";
import { openReportModal } from "@/open/reports";
import type { UserRecord } from "@/stores/users/UserRecord";
import { UserStore } from "@/stores/users/UserStore";
import { MenuItem } from "@/uikit/menus/MenuItem";

export const ReportUserMenuItem = observer(function ReportUserMenuItem({
  user,
  guildId,
}: {
  user: UserRecord;
  guildId?: Id | null;
}) {
  if (user.id === UserStore.currentUserId) return null;
  return (
    <MenuItem
      danger
      icon={<FlagIcon weight="fill" />}
      onClick={() => void openReportModal({ context: { type: "user", user, guildId } })}
    >
      {t`Report User`}
    </MenuItem>
  );
});
