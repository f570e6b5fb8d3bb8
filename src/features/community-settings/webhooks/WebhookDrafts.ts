import { action, computed, observable, runInAction } from "mobx";
import { FetchedList } from "@/core/http/FetchedList";
import type { Webhook } from "@/core/wire/channels";
import type { Id } from "@/core/wire/common";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import type { WebhookChange } from "@/stores/webhooks/webhookActions";
import {
  createWebhook,
  deleteWebhook,
  fetchChannelWebhooks,
  fetchGuildWebhooks,
  updateWebhook,
} from "@/stores/webhooks/webhookActions";
import { describeFormError, joinFormErrors } from "@/uikit/forms/describeFormError";

/** Returns the fields of `change` whose value differs from that in `other`. */
const withoutSame = (change: WebhookChange, other: WebhookChange): WebhookChange =>
  Object.fromEntries(Object.entries(change).filter(([key, value]) => value !== other[key as keyof WebhookChange]));

/** The webhooks of a guild or of one channel, and the unsaved edits to them. Creating and deleting need no save. */
export class WebhookDrafts {
  readonly list: FetchedList<Webhook>;
  @observable accessor isSaving = false;
  /** Why the last save of a webhook failed. */
  readonly errors = observable.map<Id, string>();
  private readonly edits = observable.map<Id, WebhookChange>([], { deep: false });

  constructor(
    readonly guildId: Id,
    readonly channelId?: Id,
  ) {
    this.list = new FetchedList(() => (channelId ? fetchChannelWebhooks(channelId) : fetchGuildWebhooks(guildId)));
  }

  /** The edits that `save` sends, moves to another channel first. Those of deleted webhooks are left out. */
  @computed get pending(): { id: Id; change: WebhookChange }[] {
    return this.list.items
      .map((webhook) => ({ id: webhook.id, change: withoutSame(this.getEdit(webhook.id), webhook) }))
      .filter(({ change }) => Object.keys(change).length > 0)
      .sort((a, b) => Number("channel_id" in b.change) - Number("channel_id" in a.change));
  }

  /** Returns the webhook's unsaved edit, without a move to a channel that was deleted meanwhile. */
  getEdit(id: Id): WebhookChange {
    const { channel_id, ...rest } = this.edits.get(id) ?? {};
    return ChannelStore.getChannel(channel_id) ? { ...rest, channel_id } : rest;
  }

  @action edit(id: Id, change: WebhookChange): void {
    // During a save, the saved webhook is about to change, so an edit that restores the old values must be kept.
    const saved = this.isSaving ? undefined : this.list.items.find((webhook) => webhook.id === id);
    this.edits.set(id, withoutSame({ ...this.getEdit(id), ...change }, saved ?? {}));
    this.errors.delete(id);
  }

  @action discard(): void {
    this.edits.clear();
    this.errors.clear();
  }

  /** Saves all edits. One that fails stays pending and doesn't stop the others. Returns whether all succeeded. */
  @action async save(): Promise<boolean> {
    this.isSaving = true;
    this.errors.clear();
    let isComplete = true;
    for (const { id, change } of this.pending) {
      try {
        const saved = await updateWebhook(id, { ...change, name: change.name?.trim() });
        runInAction(() => {
          this.put(saved);
          // An edit made during the request stays.
          this.edits.set(id, withoutSame(this.getEdit(id), change));
        });
      } catch (error) {
        isComplete = false;
        runInAction(() => this.errors.set(id, joinFormErrors(describeFormError(error))));
      }
    }
    runInAction(() => {
      this.isSaving = false;
    });
    return isComplete;
  }

  async create(channelId: Id, name: string): Promise<void> {
    this.put(await createWebhook(channelId, name));
  }

  async delete(id: Id): Promise<void> {
    await deleteWebhook(id);
    this.list.update((items) => items.filter((other) => other.id !== id));
  }

  private put(webhook: Webhook): void {
    this.list.update((items) => {
      const index = items.findIndex(({ id }) => id === webhook.id);
      const all = index < 0 ? [...items, webhook] : items.with(index, webhook);
      return all.filter(({ channel_id }) => !this.channelId || channel_id === this.channelId);
    });
  }
}
