import type { Context } from "hono";
import { Hono } from "hono";
import * as v from "valibot";
import type { Id } from "../../src/core/wire/common.ts";
import type { Guild } from "../../src/core/wire/guilds.ts";
import { sudoAccount } from "../auth/sudo.ts";
import { createChannel } from "../channels/channels.ts";
import { CATEGORY, TEXT, VOICE } from "../channels/storedChannels.ts";
import { broadcast, membersOf } from "../gateway/broadcast.ts";
import { badField, forbidden } from "../http/refusal.ts";
import {
  type Body,
  bodyOf,
  currentAccount,
  noContent,
  numberIn,
  parseBody,
  parseField,
  requestedGuild,
  textIn,
} from "../http/request.ts";
import * as field from "../http/schemas.ts";
import { isNewer, newId } from "../ids.ts";
import { demandGuildSlot } from "../invites/acceptInvite.ts";
import { type Picture, pictureIn } from "../media/pictures.ts";
import { type StoredGuild, state } from "../state.ts";
import { guildView, userView } from "../views.ts";
import { leaveVoice } from "../voice/voice.ts";
import { addAuditEntry, changesBetween } from "./auditLog.ts";
import { addGuild, addMember } from "./guilds.ts";
import { changeVisibility, leave, sendGuild } from "./members.ts";
import { demand, permissionsIn } from "./permissions.ts";

export const guildRoutes = new Hono();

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
  "rules_channel_id",
  "nsfw_level",
  "disabled_operations",
  "verification_level",
  "mfa_level",
  "explicit_content_filter",
  "default_message_notifications",
  "vanity_url_code",
  "features",
];

const loggedView = ({ record: guild }: StoredGuild) => ({
  ...guild,
  icon_hash: guild.icon,
  banner_hash: guild.banner,
  splash_hash: guild.splash,
  embed_splash_hash: guild.embed_splash,
});

/** Updates the guild, broadcasts the change and adds an audit log entry. */
function change(c: Context, guild: StoredGuild, userId: Id, changes: Partial<Guild>): Response {
  const before = loggedView(guild);
  Object.assign(guild.record, changes);
  broadcast(membersOf(guild), "GUILD_UPDATE", (reader) => ({
    ...guildView(guild),
    joined_at: guild.members.get(reader)!.joined_at,
    emojis: guild.emojis,
    stickers: guild.stickers,
  }));
  const logged = changesBetween(before, loggedView(guild), LOGGED);
  if (logged?.length) addAuditEntry(c, guild, userId, "guild", { target_id: guild.record.id, changes: logged });
  return c.json(guildView(guild));
}

guildRoutes.post("/guilds", async (c) => {
  const account = currentAccount(c);
  const { id } = account.user;
  demandGuildSlot(account);
  const body = await bodyOf(c);
  const name = textIn(body, "name", [1, 100])?.trim();
  if (!name) throw badField("name", "Give your community a name.");
  const guildId = newId();
  const icon = await pictureIn(body, "icon", `icons/${guildId}`, true);
  const guild = addGuild({ id: guildId, name, owner_id: id, icon: icon?.hash ?? null });
  guild.record.features.push("DISCOVERY_DISABLED"); // Not listed until the owner allows it.
  const channels = [
    [TEXT, "Text channels", "general"],
    [VOICE, "Voice channels", "General"],
  ] as const;
  for (const [type, category, name] of channels) {
    const parent_id = createChannel(guild, { type: CATEGORY, name: category }).record.id;
    const channel = createChannel(guild, { type, name, parent_id });
    guild.record.system_channel_id ??= channel.record.id;
  }
  addMember(guild, id);
  sendGuild(guild, id);
  return c.json(guildView(guild));
});

guildRoutes.get("/users/@me/guilds", (c) => {
  const { id } = currentAccount(c).user;
  const joined = [...state.guilds.values()].filter(({ members }) => members.has(id));
  return c.json(
    joined.map((guild) => {
      const { id: guildId, name, icon } = guild.record;
      return { id: guildId, name, icon, permissions: String(permissionsIn(guild, id)) };
    }),
  );
});

guildRoutes.delete("/users/@me/guilds/:g", (c) => {
  const { id } = currentAccount(c).user;
  const guild = requestedGuild(c, id);
  if (guild.record.owner_id === id) throw forbidden();
  leave(guild, id);
  return noContent(c);
});

guildRoutes.patch("/guilds/:g", async (c) => {
  const { id, mfa_enabled } = currentAccount(c).user;
  const guild = requestedGuild(c, id);
  demand(id, "MANAGE_GUILD", guild);
  const body = await bodyOf(c);
  if (body.mfa_level !== undefined && body.mfa_level !== guild.record.mfa_level) {
    if (guild.record.owner_id !== id) throw forbidden();
    // An owner without 2FA would lose the permission to turn the requirement off again.
    if (!mfa_enabled) throw badField("mfa_level", "Enable 2FA on your account first.");
  }
  return change(c, guild, id, { ...settingsIn(body, guild), ...(await picturesIn(body, guild)) });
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

function settingsIn(body: Body, { record: guild, channels }: StoredGuild): Partial<Guild> {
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
    const id = parseField(body, key, v.nullish(field.id));
    if (id && channels.get(id)?.record.type !== type) throw badField(key, "Choose another channel.");
    if (id !== undefined) changes[key] = id;
  }
  // Of all features, only INVITES_DISABLED can be changed here.
  const features = parseField(body, "features", v.nullish(v.array(v.string())));
  if (features) changes.features = withFeature(guild, "INVITES_DISABLED", features.includes("INVITES_DISABLED"));
  return changes;
}

const withFeature = ({ features }: Pick<Guild, "features">, feature: string, isOn: boolean): string[] => [
  ...features.filter((one) => one !== feature),
  ...(isOn ? [feature] : []),
];

async function picturesIn(body: Body, { record: guild }: StoredGuild): Promise<Partial<Guild>> {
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

const SWITCHES = {
  "detached-banner": ["DETACHED_BANNER", true],
  "disallow-unclaimed-accounts": ["DISALLOW_UNCLAIMED_ACCOUNTS", true],
  "discovery-visibility": ["DISCOVERY_DISABLED", false],
  "text-channel-flexible-names": ["TEXT_CHANNEL_FLEXIBLE_NAMES", true],
} as const;

for (const [path, [feature, whenEnabled]] of Object.entries(SWITCHES))
  guildRoutes.patch(`/guilds/:g/${path}`, async (c) => {
    const { id } = currentAccount(c).user;
    const guild = requestedGuild(c, id);
    demand(id, "MANAGE_GUILD", guild);
    const { enabled } = await parseBody(c, v.object({ enabled: v.boolean() }));
    const isOn = enabled === whenEnabled;
    return change(c, guild, id, { features: withFeature(guild.record, feature, isOn) });
  });

// ---- owner only

const ownedBy = (c: Context, userId: Id): StoredGuild => {
  const guild = requestedGuild(c, userId);
  if (guild.record.owner_id !== userId) throw forbidden();
  return guild;
};

guildRoutes.post("/guilds/:g/transfer-ownership", async (c) => {
  const { account, body } = await sudoAccount(c);
  const guild = ownedBy(c, account.user.id);
  const owner_id = parseField(body, "new_owner_id", field.id);
  if (!guild.members.has(owner_id)) throw badField("new_owner_id", "Choose a member.");
  return changeVisibility(guild, () => change(c, guild, account.user.id, { owner_id }));
});

guildRoutes.post("/guilds/:g/delete", async (c) => {
  const { account } = await sudoAccount(c);
  const guild = ownedBy(c, account.user.id);
  const { id } = guild.record;
  broadcast(membersOf(guild), "GUILD_DELETE", { id });
  state.guilds.delete(id);
  for (const channelId of guild.channels.keys()) state.channels.delete(channelId);
  for (const voice of state.voice.values()) if (voice.guild_id === id) leaveVoice(voice);
  return noContent(c);
});

// ---- custom invite URL and log

guildRoutes.get("/guilds/:g/vanity-url", (c) => {
  const { id } = currentAccount(c).user;
  const guild = requestedGuild(c, id);
  demand(id, "MANAGE_GUILD", guild);
  return c.json({ code: guild.record.vanity_url_code, uses: guild.vanityUses });
});

guildRoutes.patch("/guilds/:g/vanity-url", async (c) => {
  const { id } = currentAccount(c).user;
  const guild = requestedGuild(c, id);
  demand(id, "MANAGE_GUILD", guild);
  const { code: input } = await parseBody(c, v.object({ code: v.nullish(v.string()) }));
  const code = input?.toLowerCase() || null;
  if (code && !/^[a-z0-9][a-z0-9-]{0,30}[a-z0-9]$/.test(code))
    throw badField("code", "Use 2 to 32 letters, digits and hyphens, with none at the ends.");
  const isTaken = [...state.guilds.values()].some((other) => other !== guild && other.record.vanity_url_code === code);
  if (code && (isTaken || state.invites.has(code))) throw badField("code", "This address is taken.");
  change(c, guild, id, { vanity_url_code: code });
  return c.json({ code });
});

guildRoutes.get("/guilds/:g/audit-logs", (c) => {
  const { id } = currentAccount(c).user;
  const guild = requestedGuild(c, id);
  demand(id, "VIEW_AUDIT_LOG", guild);
  const { limit, before, user_id, action_type } = c.req.query();
  const entries = guild.log
    .filter((entry) => !before || isNewer(before, entry.id))
    .filter((entry) => !user_id || entry.user_id === user_id)
    .filter((entry) => !action_type || entry.action_type === Number(action_type))
    .reverse()
    .slice(0, Math.min(Number(limit ?? 50) || 50, 100));
  const people = new Set(entries.flatMap(({ user_id: actor, target_id = "" }) => [actor, target_id]));
  return c.json({ entries, users: [...people].filter((one) => state.users.has(one)).map(userView) });
});
