import { action, observable, observableRef } from "mobx";
import { compareSnowflakes } from "@/core/api/snowflake";
import type { Id } from "@/core/wire/common";
import type { GatewayEvents } from "@/core/wire/events";
import type { SavedMessage } from "@/core/wire/messages";
import { type MessageRecord, receiveMessages } from "../MessageRecord";
import { MessageReferenceStore } from "../MessageReferenceStore";
import { MessageCopies } from "./MessageCopies";

type Entry = Omit<SavedMessage, "message">;

/** The user's bookmarks, the newest message first. */
export const SavedMessagesStore = new (class SavedMessagesStore {
  @observable accessor fetched = false;
  @observableRef private accessor entries: readonly Entry[] = [];
  private readonly messages = new MessageCopies();

  get savedMessages(): readonly MessageRecord[] {
    return this.messages.getAll(this.entries.map((entry) => entry.message_id));
  }

  /** Bookmarks of messages that are gone, or that the user can't read any more. */
  getMissingEntries(): readonly Entry[] {
    return this.entries.filter((entry) => !this.messages.get(entry.message_id));
  }

  isSaved(messageId: Id): boolean {
    return this.entries.some((entry) => entry.message_id === messageId);
  }

  getEntry(messageId: Id): Entry | undefined {
    return this.entries.find((entry) => entry.message_id === messageId);
  }

  @action fetchSuccess(entries: readonly SavedMessage[]): void {
    this.messages.clear();
    this.entries = [];
    this.add(entries);
    this.fetched = true;
  }

  @action add(entries: readonly SavedMessage[]): void {
    const ids = new Set(entries.map((entry) => entry.message_id));
    const messages = entries.flatMap((entry) => entry.message ?? []);
    this.messages.keep(receiveMessages(messages));
    MessageReferenceStore.handleMessages(messages);
    const others = this.entries.filter((entry) => !ids.has(entry.message_id));
    const added = entries.map(({ message, ...entry }) => entry);
    this.entries = [...others, ...added].sort((a, b) => compareSnowflakes(b.message_id, a.message_id));
  }

  @action remove(messageId: Id): void {
    this.entries = this.entries.filter((entry) => entry.message_id !== messageId);
  }

  handleSavedMessageCreate(entry: SavedMessage): void {
    this.add([entry]);
  }

  handleSavedMessageDelete({ message_id }: GatewayEvents["SAVED_MESSAGE_DELETE"]): void {
    this.remove(message_id);
  }

  @action handleChannelDelete({ id }: { id: Id }): void {
    this.entries = this.entries.filter((entry) => entry.channel_id !== id);
  }

  /** A new session may have missed some. */
  @action handleConnectionOpen(): void {
    this.fetched = false;
  }

  @action reset(): void {
    this.fetched = false;
    this.entries = [];
    this.messages.clear();
  }
})();
