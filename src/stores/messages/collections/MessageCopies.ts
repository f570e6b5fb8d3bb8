import { action, runInAction } from "mobx";
import { RecordMap } from "@/core/util/RecordMap";
import type { Id } from "@/core/wire/common";
import type { GatewayEvents, ReactionEvent } from "@/core/wire/events";
import type { MessageUpdate } from "@/core/wire/messages";
import { UserStore } from "@/stores/users/UserStore";
import type { MessageRecord } from "../MessageRecord";

/** The instances that hold messages. */
const everyCollection = new Set<MessageCopies>();

/** Messages shown outside their channel's list, kept up to date by `messageCopyEvents`. */
export class MessageCopies {
  private readonly messages = new RecordMap<Id, MessageRecord>();

  static getAllExcept(excepted: MessageCopies): MessageRecord[] {
    return [...everyCollection].flatMap((copies) => (copies === excepted ? [] : [...copies.messages.values()]));
  }

  get size(): number {
    return this.messages.size;
  }

  get ids(): Id[] {
    return [...this.messages.keys()];
  }

  get(id: Id): MessageRecord | undefined {
    return this.messages.get(id);
  }

  /** Returns those of the messages that still exist, in the given order. */
  getAll(ids: readonly Id[]): MessageRecord[] {
    return ids.flatMap((id) => this.messages.get(id) ?? []);
  }

  @action add(messages: readonly MessageRecord[]): void {
    everyCollection.add(this);
    for (const message of messages) this.messages.set(message.id, message);
  }

  @action remove(ids: readonly Id[]): void {
    for (const id of ids) this.messages.delete(id);
  }

  @action change(id: Id, change: (message: MessageRecord) => MessageRecord): void {
    const message = this.messages.get(id);
    if (message) this.messages.set(id, change(message));
  }

  @action clear(): void {
    this.messages.clear();
    everyCollection.delete(this);
  }
}

/** For each request in flight, the edits and deletions that its answer may lack. */
const missedByRequests = new Set<(() => void)[]>();

/** Stores a request's messages through `receive`, then applies the edits and deletions that arrived meanwhile. */
export async function receiveCopies<Answer>(request: Promise<Answer>, receive: (answer: Answer) => void) {
  const missed: (() => void)[] = [];
  missedByRequests.add(missed);
  try {
    const answer = await request;
    runInAction(() => {
      receive(answer);
      for (const apply of missed) apply();
    });
  } finally {
    missedByRequests.delete(missed);
  }
}

/** Applies a change now, and again to the answers of pending requests. Not for reactions, which would count twice. */
function applyAndReplay(apply: () => void): void {
  apply();
  for (const missed of missedByRequests) missed.push(apply);
}

/** Applies message events to every collection of copies. */
export const messageCopyEvents = {
  handleMessageUpdate: (update: MessageUpdate) =>
    applyAndReplay(() => changeAll(update.id, (message) => message.withUpdates(update))),

  handleMessageDelete: ({ id }: GatewayEvents["MESSAGE_DELETE"]) => applyAndReplay(() => removeAll([id])),
  handleMessageDeleteBulk: ({ ids }: GatewayEvents["MESSAGE_DELETE_BULK"]) => applyAndReplay(() => removeAll(ids)),

  handleReactionAdd: (event: ReactionEvent) => changeReaction(event, true),
  handleReactionRemove: (event: ReactionEvent) => changeReaction(event, false),
  handleReactionRemoveAll: ({ message_id }: GatewayEvents["MESSAGE_REACTION_REMOVE_ALL"]) =>
    changeAll(message_id, (message) => message.withUpdates({ reactions: [] })),
  handleReactionRemoveEmoji: ({ message_id, emoji }: GatewayEvents["MESSAGE_REACTION_REMOVE_EMOJI"]) =>
    changeAll(message_id, (message) => message.withoutReactionEmoji(emoji)),
};

function changeAll(id: Id, change: (message: MessageRecord) => MessageRecord): void {
  for (const copies of everyCollection) copies.change(id, change);
}

function removeAll(ids: readonly Id[]): void {
  for (const copies of everyCollection) copies.remove(ids);
}

function changeReaction({ message_id, user_id, emoji }: ReactionEvent, isAdded: boolean): void {
  const isOwn = user_id === UserStore.currentUserId;
  changeAll(message_id, (message) => message.withReaction(emoji, isAdded, isOwn));
}
