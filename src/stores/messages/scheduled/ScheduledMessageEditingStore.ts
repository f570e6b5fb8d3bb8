import { action, observable, observableRef } from "mobx";
import type { Id } from "@/core/wire/common";
import type { ScheduledMessage } from "@/core/wire/messages";
import { toComposerText } from "../sending/sendRequest";

/** The scheduled message that is being rewritten in its channel's composer, with the text so far. */
export const ScheduledMessageEditingStore = new (class ScheduledMessageEditingStore {
  @observableRef private accessor message: ScheduledMessage | null = null;
  @observable accessor content = "";

  getEditedMessage(channelId: Id): ScheduledMessage | undefined {
    return this.message?.channel_id === channelId ? this.message : undefined;
  }

  @action startEditing(message: ScheduledMessage): void {
    const { content, flags } = message.payload;
    if (message.id !== this.message?.id) this.content = toComposerText({ content, flags });
    this.message = message;
  }

  @action setContent(content: string): void {
    this.content = content;
  }

  /** With an id, only if that is the message being edited. */
  @action stopEditing(id?: Id): void {
    if (!id || id === this.message?.id) this.reset();
  }

  @action reset(): void {
    this.message = null;
    this.content = "";
  }
})();
