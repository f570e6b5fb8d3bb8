import { ME } from "./constants";

/** Writes a path of the API, with every inserted value encoded: apiPath`/users/${id}/profile`. */
export function apiPath(parts: TemplateStringsArray, ...values: readonly (string | number)[]): string {
  return String.raw({ raw: parts }, ...values.map(encodeSegment));
}

// "@" and ":" mean nothing in a path, and "@me" reads better than its escape.
const encodeSegment = (value: string | number) =>
  // The values "." and ".." would lead to another path, even when escaped once.
  encodeURIComponent(String(value).replace(/^\.(?=\.?$)/, "%2E"))
    .replaceAll("%40", "@")
    .replaceAll("%3A", ":");

/** The API's paths, as `HttpClient` takes them. */
export const Endpoints = {
  handoffStatus: (code: string) => apiPath`/auth/handoff/${code}/status`,
  oauthApplication: (applicationId: string) => apiPath`/oauth2/applications/${applicationId}`,

  channel: (channelId: string) => apiPath`/channels/${channelId}`,
  channelInvites: (channelId: string) => apiPath`/channels/${channelId}/invites`,
  channelRecipient: (channelId: string, userId: string) => apiPath`/channels/${channelId}/recipients/${userId}`,
  channelMessages: (channelId: string) => apiPath`/channels/${channelId}/messages`,
  channelScheduledMessages: (channelId: string) => apiPath`/channels/${channelId}/messages/schedule`,
  channelMessage: (channelId: string, messageId: string) => apiPath`/channels/${channelId}/messages/${messageId}`,
  channelMessageAck: (channelId: string, messageId: string) =>
    apiPath`/channels/${channelId}/messages/${messageId}/ack`,
  channelMessageAttachment: (channelId: string, messageId: string, attachmentId: string) =>
    apiPath`/channels/${channelId}/messages/${messageId}/attachments/${attachmentId}`,
  reactions: (channelId: string, messageId: string) => apiPath`/channels/${channelId}/messages/${messageId}/reactions`,
  /** An emoji is "name:id", or its character sequence. */
  reactionUsers: (channelId: string, messageId: string, emoji: string) =>
    apiPath`/channels/${channelId}/messages/${messageId}/reactions/${emoji}`,
  reaction: (channelId: string, messageId: string, emoji: string, userId: string) =>
    apiPath`/channels/${channelId}/messages/${messageId}/reactions/${emoji}/${userId}`,
  channelMessagesAck: (channelId: string) => apiPath`/channels/${channelId}/messages/ack`,
  channelPin: (channelId: string, messageId: string) => apiPath`/channels/${channelId}/pins/${messageId}`,
  channelPinsAck: (channelId: string) => apiPath`/channels/${channelId}/pins/ack`,
  channelPins: (channelId: string) => apiPath`/channels/${channelId}/messages/pins`,
  streamPreview: (streamKey: string) => apiPath`/streams/${streamKey}/preview`,
  callRing: (channelId: string) => apiPath`/channels/${channelId}/call/ring`,
  callStopRinging: (channelId: string) => apiPath`/channels/${channelId}/call/stop-ringing`,
  channelTyping: (channelId: string) => apiPath`/channels/${channelId}/typing`,
  channelWebhooks: (channelId: string) => apiPath`/channels/${channelId}/webhooks`,

  guild: (guildId: string) => apiPath`/guilds/${guildId}`,
  guildDiscovery: "/guilds/discovery",
  guildChannels: (guildId: string) => apiPath`/guilds/${guildId}/channels`,
  guildMember: (guildId: string, userId: string = ME) => apiPath`/guilds/${guildId}/members/${userId}`,
  guildMemberRole: (guildId: string, userId: string, roleId: string) =>
    apiPath`/guilds/${guildId}/members/${userId}/roles/${roleId}`,
  guildBan: (guildId: string, userId: string) => apiPath`/guilds/${guildId}/bans/${userId}`,
  guildRole: (guildId: string, roleId: string) => apiPath`/guilds/${guildId}/roles/${roleId}`,
  guildRoles: (guildId: string) => apiPath`/guilds/${guildId}/roles`,
  guildRoleHoistPositions: (guildId: string) => apiPath`/guilds/${guildId}/roles/hoist-positions`,
  guildEmoji: (guildId: string, emojiId: string) => apiPath`/guilds/${guildId}/emojis/${emojiId}`,
  guildEmojis: (guildId: string) => apiPath`/guilds/${guildId}/emojis`,
  guildSticker: (guildId: string, stickerId: string) => apiPath`/guilds/${guildId}/stickers/${stickerId}`,
  guildStickers: (guildId: string) => apiPath`/guilds/${guildId}/stickers`,
  guildVanityUrl: (guildId: string) => apiPath`/guilds/${guildId}/vanity-url`,

  invite: (code: string) => apiPath`/invites/${code}`,
  bulkAck: "/read-states/ack-bulk",
  premiumPriceIds: "/premium/price-ids",

  currentUser: "/users/@me",
  betaCodes: "/users/@me/beta-codes",
  preloadMessages: "/users/@me/preload-messages",
  privateChannels: "/users/@me/channels",
  privateChannelPin: (channelId: string) => apiPath`/users/@me/channels/${channelId}/pin`,
  mentions: "/users/@me/mentions",
  mention: (messageId: string) => apiPath`/users/@me/mentions/${messageId}`,
  bulkMessageDeletion: "/users/@me/messages/delete",
  currentUserGuild: (guildId: string) => apiPath`/users/@me/guilds/${guildId}`,
  currentUserGuildSettings: (guildId: string) => apiPath`/users/@me/guilds/${guildId}/settings`,
  userNote: (userId: string) => apiPath`/users/@me/notes/${userId}`,
  userProfile: (userId: string) => apiPath`/users/${userId}/profile`,
  relationships: "/users/@me/relationships",
  relationship: (userId: string) => apiPath`/users/@me/relationships/${userId}`,
  searchMessages: "/search/messages",
  savedMessages: "/users/@me/saved-messages",
  savedMessage: (messageId: string) => apiPath`/users/@me/saved-messages/${messageId}`,
  scheduledMessages: "/users/@me/scheduled-messages",
  scheduledMessage: (messageId: string) => apiPath`/users/@me/scheduled-messages/${messageId}`,
  favoriteMeme: (memeId: string, userId: string = ME) => apiPath`/users/${userId}/memes/${memeId}`,
  pushSubscribe: "/users/@me/push/subscribe",
  pushSubscriptions: "/users/@me/push/subscriptions",
  pushSubscription: (id: string) => apiPath`/users/@me/push/subscriptions/${id}`,

  pack: (packId: string) => apiPath`/packs/${packId}`,
  packInstall: (packId: string) => apiPath`/packs/${packId}/install`,
  webhook: (webhookId: string) => apiPath`/webhooks/${webhookId}`,
} as const;
