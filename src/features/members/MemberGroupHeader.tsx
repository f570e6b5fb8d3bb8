import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { formatNumber } from "@/core/util/formatNumber";
import type { Id } from "@/core/wire/common";
import { GuildStore } from "@/stores/guilds/GuildStore";
import styles from "./members.module.css";

interface MemberGroupHeaderProps {
  /** "online", "offline" or a role's id. */
  id: string;
  total: number;
  guildId?: Id;
}

export const MemberGroupHeader = observer(function MemberGroupHeader({ id, total, guildId }: MemberGroupHeaderProps) {
  const roleName = GuildStore.getGuild(guildId)?.getRole(id)?.name ?? id;
  return (
    <h3 className={styles.header}>
      <bdi>
        {id === "online"
          ? t({ message: "Online", context: "members" })
          : id === "offline"
            ? t({ message: "Offline", context: "members" })
            : roleName}
      </bdi>
      <span> — {formatNumber(total)}</span>
    </h3>
  );
});
