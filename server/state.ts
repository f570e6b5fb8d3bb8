// The server's whole state, in memory. Other modules change it directly and call `broadcast`.

import type { WebSocket } from "ws";
import type { Application, BetaCode, Passkey } from "../src/core/wire/account.ts";
import type { Channel, Webhook } from "../src/core/wire/channels.ts";
import type { Id } from "../src/core/wire/common.ts";
import type { Emoji, FavoriteMeme, Pack, Sticker } from "../src/core/wire/expressions.ts";
import type { AuditEntry, Ban, Guild, Member, Role } from "../src/core/wire/guilds.ts";
import type { Invite } from "../src/core/wire/invites.ts";
import type { Message, ReactionEmoji, ScheduledMessage } from "../src/core/wire/messages.ts";
import type { ReadState, UserGuildSettings, UserSettings } from "../src/core/wire/settings.ts";
import type { Presence, PrivateUser, Relationship, User } from "../src/core/wire/users.ts";
import type { VoiceState } from "../src/core/wire/voice.ts";

/** A user who can sign in. Users without an account, for example bots, are only in `state.users`. */
export interface Account {
  user: PrivateUser;
  password: string | null;
  /** The next sign-in has to be confirmed by mail. */
  mustConfirmLogin?: boolean;
  settings: UserSettings;
  guildSettings: Map<string, UserGuildSettings>;
  readStates: Map<Id, ReadState>;
  relationships: Map<Id, Omit<Relationship, "id" | "user">>;
  notes: Map<Id, string>;
  pinnedDms: Id[];
  /** The private channels in the account's list; a closed one keeps its messages. */
  openDms: Set<Id>;
  /** Saved media. */
  memes: Map<Id, FavoriteMeme>;
  /** Bookmarks, each with the channel it leads to. */
  savedMessages: Map<Id, Id>;
  /** Messages that the user has removed from the list of mentions. */
  clearedMentions: Set<Id>;
  /** OAuth authorizations, by application. */
  authorizations: Map<Id, { scopes: string[]; authorized_at: string }>;
  betaCodes: BetaCode[];
  /** Set when the account was closed; signing in opens it again. */
  closure: "disable" | "delete" | null;
  /** Second factors: the secret of an authenticator app, codes by SMS, passkeys. */
  totpSecret: string | null;
  smsFactor: boolean;
  smsCode: string | null;
  backupCodes: { code: string; consumed: boolean }[];
  passkeys: (Passkey & { publicKey: string })[];
}

/** One signed-in device. */
export interface Login {
  token: string;
  hash: string;
  userId: Id;
  lastUsedAt: number;
  os: string;
  platform: string;
  /** The device has a newer token, and uses this one only for requests in flight. */
  isReplaced?: boolean;
}

/** One connection of a login to the gateway. It outlives its socket for a while, so that the client can resume. */
export interface Session {
  id: string;
  login: Login;
  socket: WebSocket | null;
  compressed: boolean;
  /** The number of the last dispatch. */
  seq: number;
  /** Dispatches kept for replay on resume. */
  sent: { seq: number; text: string }[];
  /** Expiry timers while the session is disconnected. */
  closing: NodeJS.Timeout[];
  presence: Omit<Presence, "guild_id" | "user" | "status"> & { status: UserSettings["status"] };
  /** Users already sent to this client, which ignores events about unknown ones. */
  knownUserIds: Set<Id>;
  /** Subscribed member list ranges, by channel. */
  lists: Map<Id, [number, number][]>;
  /** The ids of the session's voice connections. */
  voice: Set<string>;
}

export interface Membership extends Omit<Member, "user"> {
  bio: string | null;
  pronouns: string | null;
}

export interface StoredGuild {
  record: Omit<Guild, "member_count">;
  roles: Map<Id, Role>;
  channels: Map<Id, StoredChannel>;
  members: Map<Id, Membership>;
  emojis: Emoji[];
  stickers: Sticker[];
  bans: Map<Id, Ban>;
  log: AuditEntry[];
  /** How often the vanity URL was used. */
  vanityUses: number;
}

/** A stored message refers to users by id, so that it shows their current names. */
export interface StoredMessage
  extends Omit<Message, "author" | "member" | "mentions" | "reactions" | "referenced_message" | "nonce"> {
  authorId: Id;
  mentionIds: Id[];
  reactions: { emoji: ReactionEmoji; userIds: Id[] }[];
  pinnedAt?: string;
  /** The author shown for a webhook message. */
  webhook?: User;
}

/** A channel with its messages. */
export interface StoredChannel {
  record: Omit<Channel, "recipients">;
  /** All recipients of a private channel. */
  recipientIds: Id[];
  /** Oldest first. */
  messages: StoredMessage[];
  /** Whether the channel keeps its overwrites when its category's change, even if both were equal for a while. */
  hasOwnAccess?: boolean;
}

/** The fields from which a message is created. */
export type MessageInput = Partial<StoredMessage> & { nonce?: string };

/** A message that is sent later. */
export interface Scheduled {
  view: ScheduledMessage;
  userId: Id;
  input: MessageInput;
  timer?: NodeJS.Timeout;
}

/** An invite: where it leads, and its limits. */
export interface StoredInvite {
  code: string;
  type: Invite["type"];
  channelId: Id;
  inviterId: Id;
  uses: number;
  max_uses: number;
  max_age: number;
  temporary: boolean;
  created_at: string;
}

/** A media file. Generated ones are rendered on first request. */
export interface StoredFile {
  type: string;
  read(): Promise<Uint8Array<ArrayBuffer>>;
  /** A video's first frame. */
  poster?(): Promise<Uint8Array | Buffer>;
}

/** A mail or SMS. */
export interface Mail {
  to: string;
  kind: string;
  code?: string;
  link?: string;
}

export const state = {
  /** The server's public origin, the base of file URLs. */
  origin: `http://localhost:${process.env.PORT ?? 5900}`,
  users: new Map<Id, User>(),
  accounts: new Map<Id, Account>(),
  logins: new Map<string, Login>(),
  endedTokens: new Set<string>(),
  sessions: new Map<string, Session>(),
  /** Verified e-mail changes not applied yet, by token. */
  emailChanges: new Map<string, { userId: Id; email: string }>(),
  outbox: [] as Mail[],
  /** By path on the media host. Avatars, icons and emoji have no file extension: each request chooses the format. */
  files: new Map<string, StoredFile>(),
  guilds: new Map<Id, StoredGuild>(),
  channels: new Map<Id, StoredChannel>(),
  invites: new Map<string, StoredInvite>(),
  /** Temporary members, as "guildId:userId". They are removed when their last session ends. */
  guests: new Set<string>(),
  /** Mutes and timeouts of former members, by "guildId:userId". They apply again when the member rejoins. */
  sanctions: new Map<string, Pick<Membership, "mute" | "deaf" | "communication_disabled_until">>(),
  webhooks: new Map<Id, Webhook>(),
  scheduled: new Map<Id, Scheduled>(),
  packs: new Map<Id, { pack: Pack; creatorId: Id; installed: Map<Id, string> }>(),
  applications: new Map<Id, { application: Application; ownerId: Id }>(),
  /** Push subscriptions. */
  subscriptions: new Map<string, { login: Login; user_agent: string | null }>(),
  /** The presences that others see; offline users have no entry. */
  presences: new Map<Id, Omit<Presence, "guild_id" | "user">>(),
  /** Voice states by connection id. */
  voice: new Map<string, VoiceState>(),
  /** Running calls by private channel, with the users still being rung. */
  calls: new Map<Id, { messageId: Id; ringing: Map<Id, NodeJS.Timeout> }>(),
};
