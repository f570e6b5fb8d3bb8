import { t } from "@lingui/core/macro";
import { PauseCircleIcon } from "@phosphor-icons/react/dist/csr/PauseCircle";
import { WarningCircleIcon } from "@phosphor-icons/react/dist/csr/WarningCircle";
import { observer } from "mobx-react-lite";
import { GuildIcon } from "@/avatars/GuildIcon";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { openGuildMenu } from "@/open/guilds";
import { openGuildHeaderMenu } from "@/open/navigation";
import { Routes } from "@/router/Routes";
import type { GuildRecord } from "@/stores/guilds/GuildRecord";
import { GuildReadStateStore } from "@/stores/readStates/GuildReadStateStore";
import { SelectedChannelStore } from "@/stores/selection/SelectedChannelStore";
import { deferred } from "@/uikit/util/deferred";
import { GuildVoiceBadge } from "./GuildVoiceBadge";
import { getVoiceUsers, isStaffOnly, showsInvitesPaused } from "./guildStatus";
import { RailItem } from "./RailItem";

const GuildTooltip = deferred(() => import("./GuildTooltip"));

interface GuildListItemProps {
  guild: GuildRecord;
  isSelected: boolean;
}

/** A community in the rail. It opens the channel that was open there last, on phones the community's channel list. */
export const GuildListItem = observer(function GuildListItem({ guild, isSelected }: GuildListItemProps) {
  const { id: guildId, name, unavailable } = guild;
  const isPhone = MobileLayoutStore.enabled;
  const mentionCount = unavailable ? 0 : GuildReadStateStore.getMentionCount(guildId);

  function getMark() {
    if (unavailable || isStaffOnly(guild))
      return <WarningCircleIcon size={18} weight="fill" aria-label={t`Unavailable`} />;
    if (mentionCount > 0) return undefined;
    if (getVoiceUsers(guildId).length > 0) return <GuildVoiceBadge />;
    return showsInvitesPaused(guild) && <PauseCircleIcon size={18} weight="fill" />;
  }

  return (
    <RailItem
      to={() => Routes.guildChannel(guildId, isPhone ? null : SelectedChannelStore.getLastChannelId(guildId))}
      name={name}
      tooltip={() => <GuildTooltip guild={guild} />}
      dragHandle={{ id: guildId, name }}
      onMenu={(event) => (isPhone ? openGuildHeaderMenu : openGuildMenu)(event, { guildId })}
      isSelected={isSelected}
      hasUnread={GuildReadStateStore.hasUnread(guildId)}
      mentionCount={mentionCount}
      mark={getMark()}
    >
      <GuildIcon guild={guild} size={44} />
    </RailItem>
  );
});
