import { action, observable, observableRef } from "mobx";
import { persistStore } from "@/core/storage/persistStore";
import type { Id } from "@/core/wire/common";
import type { ScheduledMessage } from "@/core/wire/messages";
import { toComposerText } from "../sending/sendRequest";

const SAVE_DELAY = 200;

const toText = ({ payload: { content, flags } }: ScheduledMessage) => toComposerText({ content, flags });

/** The scheduled message that is being edited in its channel's composer, with the text so far. It survives a reload. */
export const ScheduledMessageEditingStore = new (class ScheduledMessageEditingStore {
  @observableRef accessor message: ScheduledMessage | null = null;
  @observable accessor content = "";

  constructor() {
    persistStore(this, "ScheduledMessageEditingStore", ["message", "content"], {
      byAccount: true,
      isPrivate: true,
      delay: SAVE_DELAY,
    });
  }

  getEditedMessage(channelId: Id): ScheduledMessage | undefined {
    return this.message?.channel_id === channelId ? this.message : undefined;
  }

  get hasChanges(): boolean {
    return this.message !== null && this.content !== toText(this.message);
  }

  /** Returns the edited text, or an empty string if it has no unsaved changes. */
  getChangedText(channelId: Id): string {
    return this.getEditedMessage(channelId) && this.hasChanges ? this.content.trim() : "";
  }

  @action startEditing(message: ScheduledMessage): void {
    if (message.id !== this.message?.id) this.content = toText(message);
    this.message = message;
  }

  @action setContent(content: string): void {
    this.content = content;
  }

  /** Ends the edit, unless the user has changed the text since it was sent to the server. */
  @action finishEditing(saved: ScheduledMessage, text: string): void {
    if (saved.id !== this.message?.id) return;
    if (this.content.trim() === text) this.reset();
    else this.message = saved;
  }

  @action stopEditing(id: Id): void {
    if (id === this.message?.id) this.reset();
  }

  cancelEditing(channelId: Id): void {
    if (this.getEditedMessage(channelId)) this.reset();
  }

  @action reset(): void {
    this.message = null;
    this.content = "";
  }
})();
