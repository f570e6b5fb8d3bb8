import type { FetchedList } from "@/core/http/FetchedList";
import type { Webhook } from "@/core/wire/channels";
import type { Id } from "@/core/wire/common";
import type { GatewayEvents } from "@/core/wire/events";

/** The webhook lists that are on screen. They contain secret tokens, so they aren't kept any longer. */
export const WebhookStore = new (class WebhookStore {
  /** Each list with the id of the guild or channel that it covers. */
  private readonly lists = new Map<FetchedList<Webhook>, Id>();

  /** Keeps a guild's or a channel's list up to date. Returns the disposer. */
  follow(list: FetchedList<Webhook>, scopeId: Id): () => void {
    this.lists.set(list, scopeId);
    return () => this.lists.delete(list);
  }

  handleWebhooksUpdate({ guild_id, channel_id }: GatewayEvents["WEBHOOKS_UPDATE"]): void {
    for (const [list, scopeId] of this.lists) if (scopeId === guild_id || scopeId === channel_id) void list.refresh();
  }

  handleChannelDelete({ id }: { id: Id }): void {
    for (const list of this.lists.keys()) list.update((items) => items.filter(({ channel_id }) => channel_id !== id));
  }

  reset(): void {
    this.lists.clear();
  }
})();
