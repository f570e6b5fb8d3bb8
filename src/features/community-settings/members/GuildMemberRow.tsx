import { t } from "@lingui/core/macro";
import { CrownIcon } from "@phosphor-icons/react/dist/csr/Crown";
import { observer } from "mobx-react-lite";
import { AddRoleButton } from "@/avatars/AddRoleButton";
import { PresenceAvatar } from "@/avatars/PresenceAvatar";
import { openUserMenu } from "@/open/people";
import { GuildStore } from "@/stores/guilds/GuildStore";
import type { GuildMemberRecord } from "@/stores/members/GuildMemberRecord";
import { resolveDisplayName } from "@/stores/users/resolveDisplayName";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import styles from "./SettingsMemberList.module.css";
import { ROW_TOOLTIP_DELAY_MS, SettingsMemberRow } from "./SettingsMemberRow";

export const GuildMemberRow = observer(function GuildMemberRow({ member }: { member: GuildMemberRecord }) {
  const { user, guildId } = member;
  return (
    <SettingsMemberRow
      avatar={<PresenceAvatar user={user} guildId={guildId} size={40} />}
      name={resolveDisplayName(user, guildId)}
      tag={user.tag}
      badge={
        GuildStore.getGuild(guildId)?.isOwner(user.id) && (
          <Tooltip text={t`Community Owner`}>
            <span role="img" aria-label={t`Community Owner`} className={styles.crown}>
              <CrownIcon size={16} weight="fill" />
            </span>
          </Tooltip>
        )
      }
      actions={<AddRoleButton guildId={guildId} userId={user.id} tooltipDelay={ROW_TOOLTIP_DELAY_MS} />}
      onMenu={(event) => openUserMenu(event, { user, guildId })}
    />
  );
});
