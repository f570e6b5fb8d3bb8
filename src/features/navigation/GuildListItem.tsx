import { Trans, useLingui } from "@lingui/react/macro";
import { WarningCircleIcon } from "@phosphor-icons/react/dist/csr/WarningCircle";
import { observer } from "mobx-react-lite";
import { GuildIcon } from "@/avatars/GuildIcon";
import { formatDateTime } from "@/core/util/DateUtils";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { openGuildMenu } from "@/open/guilds";
import { Routes } from "@/router/Routes";
import type { GuildRecord } from "@/stores/guilds/GuildRecord";
import { UserGuildSettingsStore } from "@/stores/notifications/UserGuildSettingsStore";
import { GuildReadStateStore } from "@/stores/readStates/GuildReadStateStore";
import { SelectedChannelStore } from "@/stores/selection/SelectedChannelStore";
import { RailItem } from "./RailItem";

interface GuildListItemProps {
  guild: GuildRecord;
  isSelected: boolean;
}

/** A community in the rail. It leads to the channel that was open there last; on phones to its channel list. */
export const GuildListItem = observer(function GuildListItem({ guild, isSelected }: GuildListItemProps) {
  const { t } = useLingui();
  const lastChannelId = MobileLayoutStore.enabled ? null : SelectedChannelStore.selectedChannelIds.get(guild.id);
  const settings = UserGuildSettingsStore.getSettings(guild.id);

  return (
    <RailItem
      to={Routes.guildChannel(guild.id, lastChannelId)}
      onMenu={(event) => openGuildMenu(event, { guildId: guild.id })}
      name={guild.name}
      detail={
        <>
          {guild.unavailable && <Trans>We messed up! Hang tight, we're working on it.</Trans>}
          {settings.muted && <MutedUntil endTime={settings.mute_config?.end_time ?? null} />}
        </>
      }
      isSelected={isSelected}
      hasUnread={GuildReadStateStore.hasUnread(guild.id)}
      mentionCount={guild.unavailable ? 0 : GuildReadStateStore.getMentionCount(guild.id)}
      mark={guild.unavailable && <WarningCircleIcon size={18} weight="fill" aria-label={t`Unavailable`} />}
    >
      <GuildIcon guild={guild} size={44} />
    </RailItem>
  );
});

function MutedUntil({ endTime }: { endTime: string | null }) {
  if (!endTime) return <Trans>Muted</Trans>;
  const time = formatDateTime(endTime);
  return new Date(endTime).getTime() > Date.now() && <Trans>Muted until {time}</Trans>;
}
