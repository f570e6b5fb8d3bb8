import { StatusType } from "@/core/api/constants";
import { UserSettingsStore } from "@/core/settings/UserSettingsStore";
import type { Id } from "@/core/wire/common";
import type { Message } from "@/core/wire/messages";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { NSFWGateStore } from "@/stores/channels/NSFWGateStore";
import { MessageFlags } from "@/stores/messages/MessageRecord";
import { type Addressed, getGuildId, namesRoleOfUser, namesUser, readAddress } from "@/stores/messages/mentions";
import { RelationshipStore } from "@/stores/relationships/RelationshipStore";
import { UserStore } from "@/stores/users/UserStore";
import { ALL_MESSAGES, NO_MESSAGES, UserGuildSettingsStore } from "./UserGuildSettingsStore";

// What may call for the user's attention, and how loudly. These run for every message of every channel.

interface Place {
  id: Id;
  guildId?: Id;
  parentId: Id | null;
}

/** The user has muted this very channel. Its row is dimmed, and "Hide Muted Channels" leaves it out. */
export const isMuted = ({ id, guildId }: Omit<Place, "parentId">): boolean =>
  UserGuildSettingsStore.isChannelMuted(guildId ?? null, id);

const isMutedWithCategory = (channel: Place): boolean =>
  isMuted(channel) || (channel.parentId !== null && isMuted({ id: channel.parentId, guildId: channel.guildId }));

/** Muted itself, or with its category or community: plain messages there are no news. */
export const isQuiet = (channel: Place): boolean =>
  UserGuildSettingsStore.isMuted(channel.guildId ?? null) || isMutedWithCategory(channel);

/** Neither the user's own, nor by somebody whom they have blocked. */
export const isFromOthers = (authorId: Id): boolean =>
  authorId !== UserStore.currentUserId && !RelationshipStore.isBlocked(authorId);

/** Whether a message adds to the number beside its channel: in private channels, every one does unless they are muted. */
export function countsAsMention(message: Addressed): boolean {
  const guildId = getGuildId(message);
  const counts =
    namesUser(message) ||
    (message.mentionEveryone && !UserGuildSettingsStore.isSuppressEveryoneEnabled(guildId ?? null)) ||
    (namesRoleOfUser(message) && !UserGuildSettingsStore.isSuppressRolesEnabled(guildId ?? null)) ||
    (!guildId && !isMuted({ id: message.channelId }));
  return counts && isFromOthers(message.authorId);
}

/** Whether the settings of its channel let a message make itself heard. */
export function isAnnounced(message: Message): boolean {
  const channel = ChannelStore.getChannel(message.channel_id);
  if (!channel || message.flags & MessageFlags.SILENT || !isFromOthers(message.author.id)) return false;
  const level = UserGuildSettingsStore.resolvedMessageNotifications(channel);
  if (level === NO_MESSAGES || isMutedWithCategory(channel) || NSFWGateStore.shouldShowGate(channel.id)) return false;
  // A muted community is silent but for what is said to the user alone.
  if (isQuiet(channel)) return namesUser(message);
  return level === ALL_MESSAGES || countsAsMention(readAddress(message));
}

/** Asks the chosen status: while this device is away, its presence doesn't follow a choice made on another. */
export const isDoNotDisturb = (): boolean => UserSettingsStore.status === StatusType.DND;

export const shouldNotify = (message: Message): boolean => !isDoNotDisturb() && isAnnounced(message);
