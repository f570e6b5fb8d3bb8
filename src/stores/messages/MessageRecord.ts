import { compareStructural } from "mobx";
import { MessageFlags, MessageState, MessageType } from "@/core/api/constants";
import { snowflakeToTimestamp } from "@/core/api/snowflake";
import type { Id } from "@/core/wire/common";
import type { Attachment, Embed, Message, ReactionEmoji } from "@/core/wire/messages";
import type { User } from "@/core/wire/users";
import { isSameEmoji } from "@/stores/expressions/reactionEmoji";
import { RelationshipStore } from "@/stores/relationships/RelationshipStore";
import { UserRecord } from "@/stores/users/UserRecord";
import { UserStore } from "@/stores/users/UserStore";
import { extractLinkCodes, extractThemeLinks, LinkKinds } from "./links";
import { isMentioned } from "./mentions";
import { type MessageReaction, withReaction } from "./reactions/reactions";

/** What a record is created from: a server's message, or a local one with at least an id, a channel and an author. */
export type MessageData = Pick<Message, "id" | "channel_id" | "author"> &
  Partial<Omit<Message, "type" | "mentions">> & {
    type?: MessageType;
    mentions?: readonly User[];
    state?: MessageState;
  };

const NONE: readonly never[] = [];
const shared = <Item>(list: readonly Item[] | null | undefined): readonly Item[] => (list?.length ? list : NONE);
const toTime = (time: string | null | undefined) => (time ? Date.parse(time) : null);

/**
 * An immutable message: an edit, a reaction or a failure makes a new record. Tens of thousands are in memory,
 * so they share user records and empty lists, and compute rarely used values on demand.
 */
export class MessageRecord {
  readonly id: Id;
  readonly channelId: Id;
  readonly guildId: Id | undefined;
  readonly webhookId: Id | undefined;
  readonly applicationId: Id | undefined;
  readonly type: MessageType;
  readonly flags: number;
  readonly pinned: boolean;
  readonly tts: boolean;
  readonly content: string;
  /** Milliseconds since 1970, like all times here. */
  readonly timestamp: number;
  readonly editedTimestamp: number | null;
  readonly mentionEveryone: boolean;
  readonly mentions: readonly UserRecord[];
  readonly mentionRoles: readonly Id[];
  readonly attachments: readonly Attachment[];
  readonly embeds: readonly Embed[];
  readonly stickers: Readonly<Message["stickers"]>;
  readonly reactions: readonly MessageReaction[];
  readonly messageReference: Message["message_reference"];
  readonly messageSnapshots: Message["message_snapshots"];
  readonly call: { readonly participants: readonly Id[]; readonly endedTimestamp: number | null } | null;
  readonly state: MessageState;
  /** Undefined for other users' messages. */
  readonly nonce: string | undefined;
  /** The author as sent with the message. */
  private readonly sender: UserRecord;

  constructor(data: MessageData);
  constructor(update: Partial<MessageData>, base: MessageRecord);
  constructor(data: Partial<MessageData>, base?: MessageRecord) {
    this.id = base?.id ?? (data.id as Id);
    this.channelId = base?.channelId ?? (data.channel_id as Id);
    this.guildId = data.guild_id ?? base?.guildId;
    this.webhookId = data.webhook_id ?? base?.webhookId;
    this.applicationId = data.application_id ?? base?.applicationId;
    this.type = data.type ?? base?.type ?? MessageType.DEFAULT;
    this.flags = data.flags ?? base?.flags ?? 0;
    this.pinned = data.pinned ?? base?.pinned ?? false;
    this.tts = data.tts ?? base?.tts ?? false;
    this.content = data.content ?? base?.content ?? "";
    this.timestamp = base?.timestamp ?? toTime(data.timestamp) ?? snowflakeToTimestamp(this.id);
    this.editedTimestamp = toTime(data.edited_timestamp) ?? base?.editedTimestamp ?? null;
    this.mentionEveryone = data.mention_everyone ?? base?.mentionEveryone ?? false;
    this.mentions = data.mentions ? shared(data.mentions.map(toUserRecord)) : (base?.mentions ?? NONE);
    this.mentionRoles = shared(data.mention_roles ?? base?.mentionRoles);
    this.attachments = shared(data.attachments ?? base?.attachments);
    this.embeds = shared(data.embeds ?? base?.embeds);
    this.stickers = shared(data.stickers ?? base?.stickers) as Message["stickers"];
    this.reactions = shared(data.reactions ?? base?.reactions);
    this.messageReference = data.message_reference ?? base?.messageReference;
    this.messageSnapshots = data.message_snapshots ?? base?.messageSnapshots;
    this.call = data.call
      ? { participants: data.call.participants, endedTimestamp: toTime(data.call.ended_timestamp) }
      : (base?.call ?? null);
    this.state = data.state ?? base?.state ?? MessageState.SENT;
    this.sender = data.author
      ? this.webhookId
        ? new UserRecord(data.author)
        : toUserRecord(data.author)
      : base!.sender;
    const nonce = data.nonce ?? base?.nonce;
    this.nonce = nonce && this.isCurrentUserAuthor() ? nonce : undefined;
  }

  /** The author's current record. A webhook message keeps the name that it was sent with. */
  get author(): UserRecord {
    return this.webhookId ? this.sender : (UserStore.getUser(this.sender.id) ?? this.sender);
  }

  get authorId(): Id {
    return this.sender.id;
  }

  /** Stays the same when the server's copy replaces the local one, so that the row isn't remounted. */
  get key(): string {
    return this.nonce ? `nonce-${this.nonce}` : this.id;
  }

  get blocked() {
    return RelationshipStore.isBlocked(this.sender.id);
  }

  hasFlag(flag: number) {
    return (this.flags & flag) === flag;
  }
  get suppressEmbeds() {
    return this.hasFlag(MessageFlags.SUPPRESS_EMBEDS);
  }
  get isSilent() {
    return this.hasFlag(MessageFlags.SILENT);
  }

  /** Whether a user wrote the message, or it is a local notice. All other types are system events. */
  isUserMessage() {
    return (
      this.type === MessageType.DEFAULT || this.type === MessageType.REPLY || this.type === MessageType.CLIENT_SYSTEM
    );
  }
  isSystemMessage() {
    return !this.isUserMessage();
  }

  isAuthor(userId: Id | null | undefined) {
    return userId === this.sender.id;
  }
  isCurrentUserAuthor() {
    return this.isAuthor(UserStore.currentUserId);
  }

  mentionsUser(userId: Id) {
    return this.mentions.some((user) => user.id === userId);
  }
  /** Whether the message mentions the current user: directly, by a role or with @everyone. */
  isMentioned() {
    return isMentioned(this);
  }

  get isSending() {
    return this.state === MessageState.SENDING;
  }
  get isSent() {
    return this.state === MessageState.SENT;
  }
  get hasFailed() {
    return this.state === MessageState.FAILED;
  }
  get isEditing() {
    return this.state === MessageState.EDITING;
  }
  /** Whether the message is still being sent or has failed. Its id is then its nonce. */
  get isLocal() {
    return this.state === MessageState.SENDING || this.state === MessageState.FAILED;
  }

  /** Whether the platform has the message: it is neither unsent nor a local notice. */
  get isFromPlatform() {
    return this.isSent && this.type !== MessageType.CLIENT_SYSTEM;
  }

  /** The codes of the invites that the text links to, ten at most; gifts and themes likewise. */
  get invites() {
    return extractLinkCodes(this.content, LinkKinds.INVITE);
  }
  get gifts() {
    return extractLinkCodes(this.content, LinkKinds.GIFT);
  }
  get themes() {
    return extractThemeLinks(this.content);
  }
  get hasLinkCards() {
    return this.invites.length + this.gifts.length + this.themes.length > 0;
  }

  /** Adds or removes one user's reaction. The current user's reaction counts once, even if it is added twice. */
  withReaction(emoji: ReactionEmoji, isAdded = true, isOwn = false): MessageRecord {
    const reactions = withReaction(this.reactions, emoji, isAdded, isOwn);
    return reactions === this.reactions ? this : this.withUpdates({ reactions: [...reactions] });
  }

  withoutReactionEmoji(emoji: ReactionEmoji): MessageRecord {
    return this.withUpdates({ reactions: this.reactions.filter((reaction) => !isSameEmoji(reaction.emoji, emoji)) });
  }

  /** Returns a record with the new values, or this record if nothing changes. Null values are ignored. */
  withUpdates(update: Partial<MessageData>): MessageRecord {
    const updated = new MessageRecord(update, this);
    return this.equals(updated) ? this : updated;
  }

  equals(other: MessageRecord): boolean {
    if (this === other) return true;
    return (Object.keys(this) as (keyof this)[]).every((key) =>
      compareStructural(this[key], other[key as keyof MessageRecord]),
    );
  }

  toJSON(): MessageData {
    return {
      id: this.id,
      channel_id: this.channelId,
      guild_id: this.guildId,
      author: this.author.toJSON(),
      webhook_id: this.webhookId,
      application_id: this.applicationId,
      type: this.type,
      flags: this.flags,
      pinned: this.pinned,
      tts: this.tts,
      content: this.content,
      timestamp: new Date(this.timestamp).toISOString(),
      edited_timestamp: this.editedTimestamp === null ? null : new Date(this.editedTimestamp).toISOString(),
      mention_everyone: this.mentionEveryone,
      mentions: this.mentions.map((user) => user.toJSON()),
      mention_roles: [...this.mentionRoles],
      attachments: [...this.attachments],
      embeds: [...this.embeds],
      stickers: [...this.stickers],
      reactions: [...this.reactions],
      message_reference: this.messageReference,
      message_snapshots: this.messageSnapshots,
      call: this.call
        ? {
            participants: [...this.call.participants],
            ended_timestamp:
              this.call.endedTimestamp === null ? null : new Date(this.call.endedTimestamp).toISOString(),
          }
        : undefined,
      state: this.state,
      nonce: this.nonce,
    };
  }
}

const toUserRecord = (user: User) => UserStore.getUser(user.id) ?? new UserRecord(user);

/**
 * Builds records from server messages. Their users are cached first, so that records share them. `keepsKnownUsers`
 * leaves cached users as they are. A record from `getKnown` is reused if it is unchanged.
 */
export function receiveMessages(
  messages: readonly Message[],
  getKnown?: (id: Id) => MessageRecord | undefined,
  keepsKnownUsers = false,
): MessageRecord[] {
  const users = messages.flatMap(({ author, webhook_id, mentions }) => [
    ...(webhook_id ? [] : [author]),
    ...mentions.map(({ member, ...user }) => user),
  ]);
  UserStore.cacheUsers(keepsKnownUsers ? users.filter(({ id }) => !UserStore.getUser(id)) : users);
  return messages.map((message) => getKnown?.(message.id)?.withUpdates(message) ?? new MessageRecord(message));
}

let latest: { message: Message; record: MessageRecord } | undefined;

/** Builds one record, memoized so that the listeners of one event share it. */
export function receiveMessage(message: Message): MessageRecord {
  if (latest?.message !== message) latest = { message, record: receiveMessages([message])[0] as MessageRecord };
  return latest.record;
}
