import { HttpClient } from "@/core/http/HttpClient";
import { loggedRequests } from "@/core/http/loggedRequests";
import type { Id } from "@/core/wire/common";
import type { GuildRecord } from "@/stores/guilds/GuildRecord";
import type { MessageRecord } from "@/stores/messages/MessageRecord";
import type { UserRecord } from "@/stores/users/UserRecord";

export type ReportContext =
  | { type: "message"; message: MessageRecord }
  | { type: "user"; user: UserRecord; guildId?: Id | null }
  | { type: "guild"; guild: GuildRecord };

const request = loggedRequests("IAR");

function getTarget(context: ReportContext) {
  switch (context.type) {
    case "message":
      return { channel_id: context.message.channelId, message_id: context.message.id };
    case "user":
      return { user_id: context.user.id, guild_id: context.guildId ?? undefined };
    case "guild":
      return { guild_id: context.guild.id };
  }
}

export const submitReport = (context: ReportContext, category: string, additionalInfo: string) =>
  request(
    `submit ${context.type} report`,
    HttpClient.post(`/reports/${context.type}`, {
      ...getTarget(context),
      category,
      additional_info: additionalInfo || undefined,
    }),
  );
