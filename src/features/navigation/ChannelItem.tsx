import { useLingui } from "@lingui/react/macro";
import { GearIcon } from "@phosphor-icons/react/dist/csr/Gear";
import { observer } from "mobx-react-lite";
import { type MouseEvent, useEffect, useRef } from "react";
import { Avatar } from "@/avatars/Avatar";
import { ChannelIcon } from "@/avatars/ChannelIcon";
import { TypingMark } from "@/avatars/TypingMark";
import { ChannelType } from "@/core/api/constants";
import { Permissions } from "@/core/api/Permissions";
import { AccessibilityStore } from "@/core/settings/AccessibilityStore";
import type { Id } from "@/core/wire/common";
import { openChannelMenu, openChannelSettings } from "@/open/channels";
import { Link } from "@/router/Link";
import { Routes } from "@/router/Routes";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { AutocompleteStore } from "@/stores/drafts/AutocompleteStore";
import { getVisibleTypingUsers } from "@/stores/drafts/getVisibleTypingUsers";
import { UserGuildSettingsStore } from "@/stores/notifications/UserGuildSettingsStore";
import { PermissionStore } from "@/stores/permissions/PermissionStore";
import { describeUnread } from "@/stores/readStates/describeUnread";
import { ReadStateStore } from "@/stores/readStates/ReadStateStore";
import { MentionBadge } from "@/uikit/indicators/MentionBadge";
import { NavRow } from "@/uikit/layout/NavRow";
import { NavRowButton } from "@/uikit/layout/NavRowButton";
import { followExternalLink } from "@/uikit/links/followExternalLink";
import { classes } from "@/uikit/styles/classes";
import { MediaEngineFacade } from "@/voice/MediaEngineFacade";
import styles from "./ChannelItem.module.css";
import { useVoiceChannelRow } from "./voice/useVoiceChannelRow";
import { VoiceChannelUserCount } from "./voice/VoiceChannelUserCount";

interface ChannelItemProps {
  channel: ChannelRecord;
  guildId: Id;
  isActive: boolean;
}

/** A channel in its community's list. */
export const ChannelItem = observer(function ChannelItem({ channel, guildId, isActive }: ChannelItemProps) {
  const { t } = useLingui();
  const row = useRef<HTMLAnchorElement>(null);
  const mentionCount = ReadStateStore.getMentionCount(channel.id);
  const hasActivity = mentionCount > 0 || ReadStateStore.hasUnread(channel.id);
  const isMuted = UserGuildSettingsStore.isChannelMuted(guildId, channel.id);
  const typingUsers =
    !isActive || AccessibilityStore.showSelectedChannelTypingIndicator ? getVisibleTypingUsers(channel.id) : [];
  const isHighlighted = isActive || AutocompleteStore.isChannelHighlighted(channel.id);
  const name = channel.name ?? "";
  const voiceHandlers = useVoiceChannelRow(channel);

  useEffect(() => {
    if (isHighlighted) row.current?.scrollIntoView({ block: "nearest" });
  }, [isHighlighted]);

  function handleClick(event: MouseEvent) {
    if (channel.type !== ChannelType.GUILD_LINK || !channel.url) return;
    event.preventDefault();
    followExternalLink(channel.url);
  }

  return (
    <NavRow
      isSelected={isHighlighted}
      className={styles.row}
      actions={
        PermissionStore.can(Permissions.MANAGE_CHANNELS, channel) &&
        PermissionStore.can(Permissions.MANAGE_CHANNELS, { guildId }) && (
          <NavRowButton
            aria-label={t`Channel Settings`}
            onPointerEnter={openChannelSettings.preload}
            onClick={() => void openChannelSettings({ channelId: channel.id })}
          >
            <GearIcon size={16} weight="fill" />
          </NavRowButton>
        )
      }
      onMenu={(event) => openChannelMenu(event, { channelId: channel.id })}
    >
      <Link
        ref={row}
        onClick={handleClick}
        {...voiceHandlers}
        to={Routes.guildChannel(guildId, channel.id)}
        className={classes(
          styles.channel,
          channel.isGuildVoice() && MediaEngineFacade.channelId === channel.id && styles.joined,
          hasActivity && !isActive && styles.unread,
          isMuted && !hasActivity && !isActive && styles.muted,
        )}
        aria-label={t`${{ name }} channel`}
        aria-description={isActive ? undefined : describeUnread(mentionCount, hasActivity)}
        aria-current={isActive ? "page" : undefined}
        data-scroll-severity={mentionCount > 0 ? "mention" : hasActivity ? "unread" : undefined}
      >
        <ChannelIcon channel={channel} size={18} />
        <span className={styles.name}>{name}</span>
        {typingUsers.length > 0 && (
          <TypingMark>
            {typingUsers.map((user) => (
              <Avatar key={user.id} user={user} guildId={guildId} size={16} />
            ))}
          </TypingMark>
        )}
        {channel.isGuildVoice() && <VoiceChannelUserCount channel={channel} />}
        {!isActive && <MentionBadge mentionCount={mentionCount} size="small" />}
      </Link>
    </NavRow>
  );
});
