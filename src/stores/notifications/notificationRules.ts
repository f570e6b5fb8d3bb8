import { MessageFlags, StatusType } from "@/core/api/constants";
import { UserSettingsStore } from "@/core/settings/UserSettingsStore";
import type { Id } from "@/core/wire/common";
import type { Message } from "@/core/wire/messages";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { NSFWGateStore } from "@/stores/channels/NSFWGateStore";
import {
  getGuildId,
  type MentionFields,
  mentionsCurrentUser,
  mentionsRoleOfCurrentUser,
  toMentionFields,
} from "@/stores/messages/mentions";
import { RelationshipStore } from "@/stores/relationships/RelationshipStore";
import { UserStore } from "@/stores/users/UserStore";
import { ALL_MESSAGES, NO_MESSAGES, UserGuildSettingsStore } from "./UserGuildSettingsStore";

// Decides which messages notify the user or mark their channel. These functions run for every message of every channel.

interface Place {
  id: Id;
  guildId?: Id;
  parentId: Id | null;
}

/** Whether the user has muted the channel itself. Its row is then dimmed, and "Hide Muted Channels" hides it. */
export const isMuted = ({ id, guildId }: Omit<Place, "parentId">): boolean =>
  UserGuildSettingsStore.isChannelMuted(guildId ?? null, id);

const isMutedWithCategory = (channel: Place): boolean =>
  isMuted(channel) || (channel.parentId !== null && isMuted({ id: channel.parentId, guildId: channel.guildId }));

/** Whether the channel, its category or its guild is muted. */
export const isMutedAnywhere = (channel: Place): boolean =>
  UserGuildSettingsStore.isMuted(channel.guildId ?? null) || isMutedWithCategory(channel);

/** Whether the author is neither the user nor blocked by the user. */
export const isFromOthers = (authorId: Id): boolean =>
  authorId !== UserStore.currentUserId && !RelationshipStore.isBlocked(authorId);

/** Whether a message adds to its channel's mention count. In unmuted private channels, all from others do. */
export function countsAsMention(message: MentionFields): boolean {
  const guildId = getGuildId(message);
  const counts =
    mentionsCurrentUser(message) ||
    (message.mentionEveryone && !UserGuildSettingsStore.isSuppressEveryoneEnabled(guildId ?? null)) ||
    (mentionsRoleOfCurrentUser(message) && !UserGuildSettingsStore.isSuppressRolesEnabled(guildId ?? null)) ||
    (!guildId && !isMuted({ id: message.channelId }));
  return counts && isFromOthers(message.authorId);
}

/** Whether a message notifies the user according to the notification settings of its channel. */
export function passesNotificationSettings(message: Message): boolean {
  const channel = ChannelStore.getChannel(message.channel_id);
  if (!channel || message.flags & MessageFlags.SILENT || !isFromOthers(message.author.id)) return false;
  const level = UserGuildSettingsStore.resolvedMessageNotifications(channel);
  if (level === NO_MESSAGES || isMutedWithCategory(channel) || NSFWGateStore.shouldShowGate(channel.id)) return false;
  // In a muted guild, only messages that mention the user directly notify.
  if (isMutedAnywhere(channel)) return mentionsCurrentUser(message);
  return level === ALL_MESSAGES || countsAsMention(toMentionFields(message));
}

/** Reads the setting, because `LocalPresenceStore` ignores a status chosen on another device while this one is away. */
export const isDoNotDisturb = (): boolean => UserSettingsStore.status === StatusType.DND;

export const shouldNotify = (message: Message): boolean => !isDoNotDisturb() && passesNotificationSettings(message);
