import type { Id } from "@/core/wire/common";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { type ChannelGroup, groupChannels } from "@/stores/channels/groupChannels";
import { isMuted } from "@/stores/notifications/notificationRules";
import { UserGuildSettingsStore } from "@/stores/notifications/UserGuildSettingsStore";
import { ReadStateStore } from "@/stores/readStates/ReadStateStore";
import { MediaEngineFacade } from "@/voice/MediaEngineFacade";
import { filterGroups } from "./channelGroups";

/** Returns a community's channel list as the user sees it now. By default, `unreadIds` are the unread channels. */
export function getShownGroups(
  guildId: Id,
  openChannelId: Id | null | undefined,
  unreadIds?: readonly Id[],
): ChannelGroup[] {
  return filterGroups(groupChannels(ChannelStore.getGuildChannels(guildId)), {
    isActive: ({ id }) => id === openChannelId,
    isConnected: ({ id }) => id === MediaEngineFacade.channelId,
    isCollapsed: ({ id }) => UserGuildSettingsStore.isChannelCollapsed(guildId, id),
    hideMuted: UserGuildSettingsStore.getSettings(guildId).hide_muted_channels,
    isMuted,
    hasActivity: ({ id }) => unreadIds?.includes(id) ?? ReadStateStore.hasUnread(id),
    hasMentions: ({ id }) => ReadStateStore.getMentionCount(id) > 0,
  });
}
