import { t } from "@lingui/core/macro";
import { toPlainText } from "@/chat/markdown/toPlainText";
import { ME, MessageType } from "@/core/api/constants";
import { getUserAvatarUrl } from "@/core/api/imageUrls";
import type { Embed } from "@/core/wire/messages";
import { Routes } from "@/router/Routes";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { GuildStore } from "@/stores/guilds/GuildStore";
import type { MessageRecord } from "@/stores/messages/MessageRecord";
import { stringifySystemMessage } from "@/stores/messages/systemMessages";
import type { NotificationContent } from "@/stores/notifications/system/displayNotification";
import { resolveDisplayName } from "@/stores/users/resolveDisplayName";

const WRITTEN_TYPES = new Set<number>([MessageType.DEFAULT, MessageType.REPLY, MessageType.CLIENT_SYSTEM]);

const isWritten = ({ type }: MessageRecord): boolean => WRITTEN_TYPES.has(type);

/** The author's name in the message's place, whichever community is open. */
const getAuthorName = ({ author }: MessageRecord, channel: ChannelRecord): string =>
  (!channel.guildId && channel.nicks[author.id]) || resolveDisplayName(author, channel.guildId ?? ME);

function getTitle(message: MessageRecord, channel: ChannelRecord): string {
  const name = getAuthorName(message, channel);
  if (channel.isGroupDM()) return `${name} (${channel.name || t`Group DM`})`;
  if (!channel.isGuildText()) return name;
  const source = message.type === MessageType.DEFAULT ? name : GuildStore.getGuild(channel.guildId)?.name;
  return source ? `${source} (#${channel.name})` : name;
}

function describeEmbed({ title, description, fields }: Embed): string {
  const parts = title || description ? [title, description] : [fields?.[0]?.name, fields?.[0]?.value];
  return parts.filter(Boolean).join(": ");
}

function getBody(message: MessageRecord): string {
  const text = isWritten(message) ? toPlainText(message.content, message.channelId) : stringifySystemMessage(message);
  if (text) return text;
  const [attachment] = message.attachments;
  if (attachment) return t`Attachment: ${{ filename: attachment.filename }}`;
  return message.embeds[0] ? toPlainText(describeEmbed(message.embeds[0]), message.channelId) : "";
}

export const describeMessage = (message: MessageRecord, channel: ChannelRecord): NotificationContent => ({
  title: getTitle(message, channel),
  body: getBody(message),
  icon: getUserAvatarUrl(message.author),
  url: Routes.channel(channel, message.id),
  tag: message.id,
});
