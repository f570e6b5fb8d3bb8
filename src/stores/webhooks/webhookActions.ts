import { Endpoints } from "@/core/api/Endpoints";
import { HttpClient } from "@/core/http/HttpClient";
import { loggedRequests } from "@/core/http/loggedRequests";
import { RuntimeConfigStore } from "@/core/instance/RuntimeConfigStore";
import type { Webhook } from "@/core/wire/channels";
import type { Id } from "@/core/wire/common";
import { listOf } from "@/core/wire/normalize/fields";
import { normalizeWebhook } from "@/core/wire/normalize/webhooks";

const request = loggedRequests("Webhooks");

export interface WebhookChange {
  name?: string;
  /** A data URL; null removes the picture. */
  avatar?: string | null;
  channel_id?: Id;
}

export const getWebhookUrl = ({ id, token }: Webhook) =>
  `${RuntimeConfigStore.apiPublicEndpoint}/webhooks/${id}/${token}`;

export const fetchGuildWebhooks = (guildId: Id) =>
  request(`fetch webhooks for guild ${guildId}`, HttpClient.get(`${Endpoints.guild(guildId)}/webhooks`)).then(
    listOf(normalizeWebhook),
  );

export const fetchChannelWebhooks = (channelId: Id) =>
  request(`fetch webhooks for channel ${channelId}`, HttpClient.get(Endpoints.channelWebhooks(channelId))).then(
    listOf(normalizeWebhook),
  );

export const createWebhook = (channelId: Id, name: string) =>
  request(
    `create webhook for channel ${channelId}`,
    HttpClient.post(Endpoints.channelWebhooks(channelId), { name, avatar: null }),
  ).then(normalizeWebhook);

export const updateWebhook = (webhookId: Id, change: WebhookChange) =>
  request(`update webhook ${webhookId}`, HttpClient.patch(Endpoints.webhook(webhookId), change)).then(normalizeWebhook);

export const deleteWebhook = (webhookId: Id) =>
  request(`delete webhook ${webhookId}`, HttpClient.delete(Endpoints.webhook(webhookId)));
