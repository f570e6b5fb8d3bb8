import { StatusType } from "@/core/api/constants";
import { UserSettingsStore } from "@/core/settings/UserSettingsStore";
import type { Message } from "@/core/wire/messages";
import { AuthenticationStore } from "@/gateway/AuthenticationStore";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { NSFWGateStore } from "@/stores/channels/NSFWGateStore";
import { MessageFlags } from "@/stores/messages/MessageRecord";
import { readAddress } from "@/stores/messages/mentions";
import { countsAsMention } from "@/stores/readStates/countsAsMention";
import { RelationshipStore } from "@/stores/relationships/RelationshipStore";
import { ALL_MESSAGES, UserGuildSettingsStore } from "./UserGuildSettingsStore";

/** Asks the chosen status: while this device is away, its presence doesn't follow a choice made on another. */
export const isDoNotDisturb = (): boolean => UserSettingsStore.status === StatusType.DND;

/** Whether the text may be shown outside its channel: not the user's own, not blocked, not behind the age gate. */
const mayAnnounce = ({ author, channel_id }: Message): boolean =>
  author.id !== AuthenticationStore.currentUserId &&
  !RelationshipStore.isBlocked(author.id) &&
  !NSFWGateStore.shouldShowGate(channel_id);

/** Runs for every message of every channel, so it works on the raw data. */
export function shouldNotify(message: Message): boolean {
  const channel = ChannelStore.getChannel(message.channel_id);
  if (!channel || message.flags & MessageFlags.SILENT || isDoNotDisturb()) return false;
  const isWanted =
    countsAsMention({ ...readAddress(message), guildId: channel.guildId }) ||
    UserGuildSettingsStore.resolvedMessageNotifications(channel) === ALL_MESSAGES;
  return isWanted && !UserGuildSettingsStore.allowNoMessages(channel) && mayAnnounce(message);
}
