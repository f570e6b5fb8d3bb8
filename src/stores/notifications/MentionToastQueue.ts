import { action, observableRef } from "mobx";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import type { Id } from "@/core/wire/common";
import type { Message } from "@/core/wire/messages";
import { type MessageRecord, receiveMessage } from "@/stores/messages/MessageRecord";
import { isMentioned, readAddress } from "@/stores/messages/mentions";
import { mayAnnounce } from "./shouldNotify";

const MAX_QUEUED = 5;

/** New mentions, which the phone layout shows one after the other. */
export const MentionToastQueue = new (class MentionToastQueue {
  @observableRef private accessor messages: readonly MessageRecord[] = [];

  get current(): MessageRecord | undefined {
    return this.messages[0];
  }

  @action handleMessageCreate(data: Message): void {
    if (!MobileLayoutStore.enabled || !isMentioned(readAddress(data)) || !mayAnnounce(data)) return;
    if (this.messages.some(({ id }) => id === data.id)) return;
    this.messages = [...this.messages, receiveMessage(data)].slice(-MAX_QUEUED);
  }

  @action dequeue(...ids: Id[]): void {
    if (this.current) this.messages = this.messages.filter(({ id }) => !ids.includes(id));
  }

  @action reset(): void {
    this.messages = [];
  }
})();
