import { WebhookStore } from "@/stores/webhooks/WebhookStore";
import type { Subject } from "../Subject";

export const webhooks: Subject = {
  accountStores: [WebhookStore],
  events: {
    WEBHOOKS_UPDATE: [(data) => WebhookStore.handleWebhooksUpdate(data)],
    CHANNEL_DELETE: [(data) => WebhookStore.handleChannelDelete(data)],
  },
};
