import type { Context } from "hono";
import { Hono } from "hono";
import type { DiscoveryGuild, Guild, Id } from "../../src/core/wire.ts";
import { openChannel } from "../channels/channels.ts";
import { addCommunity, addMember } from "./guilds.ts";
import { demandSpace } from "../invites/acceptInvite.ts";
import { asker, type Body, bodyOf, communityAsked, nothing, numberIn, textIn } from "../http/request.ts";
import { byId, isNewer } from "../ids.ts";
import { changesBetween, note } from "./auditLog.ts";
import { leave, showCommunity } from "./members.ts";
import { demand, permissionsIn } from "./permissions.ts";
import { type Picture, pictureIn } from "../media/pictures.ts";
import { provenAsker } from "../auth/sudo.ts";
import { badField, forbidden } from "../http/refusal.ts";
import { CATEGORY, TEXT, VOICE } from "../channels/storedChannels.ts";
import { type Community, state } from "../state.ts";
import { membersOf, tell } from "../gateway/broadcast.ts";
import { guildView, userView } from "../views.ts";

export const communities = new Hono();

const LOGGED = [
  "name",
  "icon_hash",
  "banner_hash",
  "splash_hash",
  "embed_splash_hash",
  "splash_card_alignment",
  "owner_id",
  "afk_channel_id",
  "afk_timeout",
  "system_channel_id",
  "system_channel_flags",
  "verification_level",
  "mfa_level",
  "explicit_content_filter",
  "default_message_notifications",
  "vanity_url_code",
  "features",
];

const loggedView = ({ guild }: Community) => ({
  ...guild,
  icon_hash: guild.icon,
  banner_hash: guild.banner,
  splash_hash: guild.splash,
  embed_splash_hash: guild.embed_splash,
});

/** Changes the community itself, tells its members and writes it into the log. */
function change(c: Context, community: Community, userId: Id, changes: Partial<Guild>): Response {
  const before = loggedView(community);
  Object.assign(community.guild, changes);
  tell(membersOf(community), "GUILD_UPDATE", (reader) => ({
    ...guildView(community),
    joined_at: community.members.get(reader)!.joined_at,
    emojis: community.emojis,
    stickers: community.stickers,
  }));
  const logged = changesBetween(before, loggedView(community), LOGGED);
  if (logged?.length) note(c, community, userId, "community", { target_id: community.guild.id, changes: logged });
  return c.json(guildView(community));
}

communities.post("/guilds", async (c) => {
  const account = asker(c);
  const { id } = account.user;
  demandSpace(account);
  const body = await bodyOf(c);
  const name = textIn(body, "name", [1, 100])?.trim();
  if (!name) throw badField("name", "Give your community a name.");
  const community = addCommunity({ name, owner_id: id });
  community.guild.icon = (await pictureIn(body, "icon", `icons/${community.guild.id}`, true))?.hash ?? null;
  const rooms = [
    [TEXT, "Text channels", "general"],
    [VOICE, "Voice channels", "General"],
  ] as const;
  for (const [type, category, channel] of rooms) {
    const parent_id = openChannel(community, { type: CATEGORY, name: category }).channel.id;
    const room = openChannel(community, { type, name: channel, parent_id });
    community.guild.system_channel_id ??= room.channel.id;
  }
  addMember(community, id);
  showCommunity(community, id);
  return c.json(guildView(community));
});

communities.get("/users/@me/guilds", (c) => {
  const { id } = asker(c).user;
  const joined = [...state.communities.values()].filter(({ members }) => members.has(id));
  return c.json(
    joined.map((community) => {
      const { id: guildId, name, icon } = community.guild;
      return { id: guildId, name, icon, permissions: String(permissionsIn(community, id)) };
    }),
  );
});

communities.delete("/users/@me/guilds/:g", (c) => {
  const { id } = asker(c).user;
  const community = communityAsked(c, id);
  if (community.guild.owner_id === id) throw forbidden();
  leave(community, id);
  return nothing(c);
});

const CATEGORIES = [{ id: "all", label: "All", description: "Every public community" }];

communities.get("/guilds/discovery", (c) => {
  const { id } = asker(c).user;
  const { q = "", limit, offset, sort_by, sort_order } = c.req.query();
  const isOnline = (userId: Id) => state.presences.has(userId);
  const found = [...state.communities.values()]
    .filter(({ guild }) => !guild.features.includes("DISCOVERY_DISABLED"))
    .filter(({ guild }) => guild.name.toLowerCase().includes(q.trim().toLowerCase()))
    .sort((a, b) => (sort_by === "created_at" ? byId(b.guild.id, a.guild.id) : b.members.size - a.members.size));
  if (sort_order === "asc") found.reverse();
  const start = Number(offset ?? 0) || 0;
  const page = found.slice(start, start + (Number(limit ?? 24) || 24));
  return c.json({
    guilds: page.map(({ guild, members }): DiscoveryGuild => {
      const { name, icon, banner, splash, vanity_url_code } = guild;
      const counts = { member_count: members.size, presence_count: [...members.keys()].filter(isOnline).length };
      return { id: guild.id, name, icon, banner, splash, vanity_url_code, is_member: members.has(id), ...counts };
    }),
    total: found.length,
    taxonomy: CATEGORIES.map((category) => ({ ...category, count: found.length })),
  });
});

communities.patch("/guilds/:g", async (c) => {
  const { id } = asker(c).user;
  const community = communityAsked(c, id);
  demand(id, "MANAGE_GUILD", community);
  const body = await bodyOf(c);
  return change(c, community, id, { ...settingsIn(body, community), ...(await picturesIn(body, community)) });
});

const LEVELS = {
  splash_card_alignment: 2,
  default_message_notifications: 1,
  verification_level: 4,
  explicit_content_filter: 2,
  mfa_level: 1,
  system_channel_flags: 1,
  afk_timeout: 3600,
} as const;

function settingsIn(body: Body, { guild, rooms }: Community): Partial<Guild> {
  const changes: Record<string, unknown> = {};
  const name = textIn(body, "name", [1, 100])?.trim();
  if (name === "") throw badField("name", "This can't be empty.");
  if (name) changes.name = name;
  for (const [key, highest] of Object.entries(LEVELS)) {
    const level = numberIn(body, key, [0, highest]);
    if (level !== undefined) changes[key] = level;
  }
  for (const [key, type] of [
    ["afk_channel_id", VOICE],
    ["system_channel_id", TEXT],
  ] as const) {
    if (body[key] === undefined) continue;
    if (body[key] !== null && rooms.get(String(body[key]))?.channel.type !== type)
      throw badField(key, "Choose another channel.");
    changes[key] = body[key];
  }
  // Whatever the list holds, it speaks of this one feature.
  if (Array.isArray(body.features))
    changes.features = withFeature(guild, "INVITES_DISABLED", body.features.includes("INVITES_DISABLED"));
  return changes;
}

const withFeature = ({ features }: Pick<Guild, "features">, feature: string, isOn: boolean): string[] => [
  ...features.filter((one) => one !== feature),
  ...(isOn ? [feature] : []),
];

async function picturesIn(body: Body, { guild }: Community): Promise<Partial<Guild>> {
  const { id, features } = guild;
  const has = (feature: string) => features.includes(feature);
  const icon = await pictureIn(body, "icon", `icons/${id}`, has("ANIMATED_ICON"));
  const sized = (key: string, picture: Picture | null | undefined) =>
    picture === undefined
      ? {}
      : {
          [key]: picture?.hash ?? null,
          [`${key}_width`]: picture?.width ?? null,
          [`${key}_height`]: picture?.height ?? null,
        };
  const wide = [
    ["banner", "banners", "BANNER"],
    ["splash", "splashes", "INVITE_SPLASH"],
    ["embed_splash", "embed-splashes", "INVITE_SPLASH"],
  ] as const;
  const changes = icon === undefined ? {} : { icon: icon?.hash ?? null };
  for (const [key, folder, feature] of wide) {
    const picture = await pictureIn(body, key, `${folder}/${id}`, key === "banner" && has("ANIMATED_BANNER"));
    if (picture && !has(feature)) throw badField(key, "This community can't have such a picture.");
    Object.assign(changes, sized(key, picture));
  }
  return changes;
}

// ---- for owners alone

const ownedBy = (c: Context, userId: Id): Community => {
  const community = communityAsked(c, userId);
  if (community.guild.owner_id !== userId) throw forbidden();
  return community;
};

const SWITCHES = {
  "detached-banner": ["DETACHED_BANNER", true],
  "disallow-unclaimed-accounts": ["DISALLOW_UNCLAIMED_ACCOUNTS", true],
  "discovery-visibility": ["DISCOVERY_DISABLED", false],
  "text-channel-flexible-names": ["TEXT_CHANNEL_FLEXIBLE_NAMES", true],
} as const;

for (const [path, [feature, whenEnabled]] of Object.entries(SWITCHES))
  communities.patch(`/guilds/:g/${path}`, async (c) => {
    const { id } = asker(c).user;
    const community = ownedBy(c, id);
    const isOn = Boolean((await bodyOf(c)).enabled) === whenEnabled;
    return change(c, community, id, { features: withFeature(community.guild, feature, isOn) });
  });

communities.post("/guilds/:g/transfer-ownership", async (c) => {
  const { account, body } = await provenAsker(c);
  const community = ownedBy(c, account.user.id);
  const owner_id = String(body.new_owner_id);
  if (!community.members.has(owner_id)) throw badField("new_owner_id", "Choose a member.");
  return change(c, community, account.user.id, { owner_id });
});

communities.post("/guilds/:g/delete", async (c) => {
  const { account } = await provenAsker(c);
  const community = ownedBy(c, account.user.id);
  const { id } = community.guild;
  tell(membersOf(community), "GUILD_DELETE", { id });
  state.communities.delete(id);
  for (const roomId of community.rooms.keys()) state.rooms.delete(roomId);
  for (const [connection, voice] of state.voice) if (voice.guild_id === id) state.voice.delete(connection);
  return nothing(c);
});

// ---- custom invite URL and log

communities.get("/guilds/:g/vanity-url", (c) => {
  const { id } = asker(c).user;
  const community = communityAsked(c, id);
  demand(id, "MANAGE_GUILD", community);
  return c.json({ code: community.guild.vanity_url_code, uses: community.vanityUses });
});

communities.patch("/guilds/:g/vanity-url", async (c) => {
  const { id } = asker(c).user;
  const community = communityAsked(c, id);
  demand(id, "MANAGE_GUILD", community);
  const { code: wish } = await bodyOf(c);
  const code = wish ? String(wish).toLowerCase() : null;
  if (code && !/^[a-z0-9][a-z0-9-]{0,30}[a-z0-9]$/.test(code))
    throw badField("code", "Use 2 to 32 letters, digits and hyphens, with none at the ends.");
  const isTaken = [...state.communities.values()].some(
    (other) => other !== community && other.guild.vanity_url_code === code,
  );
  if (code && (isTaken || state.invites.has(code))) throw badField("code", "This address is taken.");
  change(c, community, id, { vanity_url_code: code });
  return c.json({ code });
});

communities.get("/guilds/:g/audit-logs", (c) => {
  const { id } = asker(c).user;
  const community = communityAsked(c, id);
  demand(id, "VIEW_AUDIT_LOG", community);
  const { limit, before, user_id, action_type } = c.req.query();
  const entries = community.log
    .filter((entry) => !before || isNewer(before, entry.id))
    .filter((entry) => !user_id || entry.user_id === user_id)
    .filter((entry) => !action_type || entry.action_type === Number(action_type))
    .reverse()
    .slice(0, Math.min(Number(limit ?? 50) || 50, 100));
  const people = new Set(entries.flatMap(({ user_id: actor, target_id = "" }) => [actor, target_id]));
  return c.json({ entries, users: [...people].filter((one) => state.users.has(one)).map(userView) });
});
