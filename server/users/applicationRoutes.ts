import { type Context, Hono } from "hono";
import * as v from "valibot";
import { parsePermissions } from "../../src/core/api/Permissions.ts";
import { mayRedirectTo } from "../../src/core/util/mayRedirectTo.ts";
import type { Application } from "../../src/core/wire/account.ts";
import type { Id } from "../../src/core/wire/common.ts";
import { randomCode } from "../auth/codes.ts";
import { sudoAccount } from "../auth/sudo.ts";
import { broadcast, membersOf } from "../gateway/broadcast.ts";
import { addAuditEntry } from "../guilds/auditLog.ts";
import { addRole } from "../guilds/guilds.ts";
import { join, leave } from "../guilds/members.ts";
import { demand, permissionsIn } from "../guilds/permissions.ts";
import { badField, forbidden, notFound, Refusal } from "../http/refusal.ts";
import { bodyOf, currentAccount, flagIn, noContent, parseBody, parseField, textIn } from "../http/request.ts";
import * as field from "../http/schemas.ts";
import { isoTime } from "../ids.ts";
import { pictureIn } from "../media/pictures.ts";
import { state } from "../state.ts";
import { addUser, findByTag } from "./accounts.ts";

/** OAuth applications, their bots and authorizations. */
export const applications = new Hono();

const PATH = "/oauth2/applications";

/** Removes the secrets, which are only sent when they are created. */
const shown = ({ client_secret: _, bot, ...application }: Application): Application => {
  const { token: __, ...rest } = bot!;
  return { ...application, bot: rest };
};

applications.post(PATH, async (c) => {
  const { id: ownerId } = currentAccount(c).user;
  const name = textIn(await bodyOf(c), "name", [1, 100])?.trim();
  if (!name) throw badField("name", "Give the application a name.");
  const username = name.replace(/\W+/g, "").slice(0, 32) || "bot";
  const bot = addUser({ username, bot: true });
  const application: Application = {
    id: bot.id,
    name,
    icon: null,
    redirect_uris: [],
    bot_public: true,
    bot_require_code_grant: false,
    client_secret: randomCode(32),
    bot: {
      id: bot.id,
      username,
      discriminator: bot.discriminator,
      avatar: null,
      banner: null,
      bio: null,
      token: randomCode(40),
    },
  };
  state.applications.set(application.id, { application, ownerId });
  return c.json(application);
});

applications.get(`${PATH}/@me`, (c) => {
  const { id } = currentAccount(c).user;
  const own = [...state.applications.values()].filter(({ ownerId }) => ownerId === id);
  return c.json(own.map(({ application }) => shown(application)));
});

applications.get(`${PATH}/:application/public`, (c) => {
  const kept = state.applications.get(c.req.param("application"));
  if (!kept) throw notFound("This application");
  const { id, name, icon, redirect_uris } = kept.application;
  return c.json({ id, name, icon, description: null, redirect_uris });
});

function ownApplication(c: Context, userId: Id): Application {
  const kept = state.applications.get(c.req.param("application") ?? "");
  if (kept?.ownerId !== userId) throw notFound("This application");
  return kept.application;
}

applications.get(`${PATH}/:application`, (c) => c.json(shown(ownApplication(c, currentAccount(c).user.id))));

applications.patch(`${PATH}/:application`, async (c) => {
  const application = ownApplication(c, currentAccount(c).user.id);
  const body = await bodyOf(c);
  const uris = parseField(body, "redirect_uris", v.nullish(v.array(v.string())));
  if (uris?.some((uri) => !URL.canParse(uri))) throw badField("redirect_uris", "These must be whole addresses.");
  if (uris?.some((uri) => !mayRedirectTo(new URL(uri))))
    throw badField("redirect_uris", "Nobody can be sent to an address of this kind.");
  Object.assign(application, {
    name: textIn(body, "name", [1, 100])?.trim() || application.name,
    redirect_uris: uris ?? application.redirect_uris,
    bot_public: flagIn(body, "bot_public") ?? application.bot_public,
  });
  return noContent(c);
});

applications.delete(`${PATH}/:application`, async (c) => {
  const { account } = await sudoAccount(c);
  const { id } = ownApplication(c, account.user.id);
  for (const guild of state.guilds.values()) if (guild.members.has(id)) leave(guild, id);
  state.applications.delete(id);
  return noContent(c);
});

applications.patch(`${PATH}/:application/bot`, async (c) => {
  const application = ownApplication(c, currentAccount(c).user.id);
  const body = await bodyOf(c);
  const bot = application.bot!;
  const username = textIn(body, "username", [1, 32]) ?? bot.username;
  const discriminator = textIn(body, "discriminator", [1, 4])?.padStart(4, "0") ?? bot.discriminator;
  if (!/^\w+$/.test(username)) throw badField("username", "Use only letters, digits and underscores.");
  if (!/^\d+$/.test(discriminator)) throw badField("discriminator", "Use only digits.");
  const holder = findByTag(username, discriminator);
  if (holder && holder.id !== bot.id)
    throw badField("discriminator", "Somebody already has this name with these digits.");
  const avatar = await pictureIn(body, "avatar", `avatars/${bot.id}`, true);
  const banner = await pictureIn(body, "banner", `banners/${bot.id}`, true);
  const bio = body.bio === null ? null : (textIn(body, "bio", [0, 1024]) ?? bot.bio);
  const looks = {
    ...(avatar !== undefined && { avatar: avatar?.hash ?? null }),
    ...(banner !== undefined && { banner: banner?.hash ?? null }),
  };
  Object.assign(bot, { username, discriminator, bio, ...looks });
  Object.assign(state.users.get(bot.id)!, { username, discriminator, avatar: bot.avatar });
  return noContent(c);
});

applications.post(`${PATH}/:application/bot/reset-token`, async (c) => {
  const { account } = await sudoAccount(c);
  const token = randomCode(40);
  ownApplication(c, account.user.id).bot!.token = token;
  return c.json({ token });
});

applications.post(`${PATH}/:application/client-secret/reset`, async (c) => {
  const { account } = await sudoAccount(c);
  const client_secret = randomCode(32);
  ownApplication(c, account.user.id).client_secret = client_secret;
  return c.json({ client_secret });
});

// ---- consent

applications.get("/oauth2/@me/authorizations", (c) => {
  const { authorizations } = currentAccount(c);
  return c.json(
    [...authorizations].flatMap(([id, granted]) => {
      const { name, icon } = state.applications.get(id)?.application ?? {};
      return name ? [{ application: { id, name, icon }, ...granted }] : [];
    }),
  );
});

applications.delete("/oauth2/@me/authorizations/:application", (c) => {
  currentAccount(c).authorizations.delete(c.req.param("application"));
  return noContent(c);
});

const Consent = v.object({
  client_id: v.string(),
  scope: v.nullish(v.string(), ""),
  redirect_uri: v.nullish(v.string()),
  state: v.nullish(v.string()),
  guild_id: v.nullish(field.id),
  permissions: v.nullish(field.bits),
});

applications.post("/oauth2/authorize/consent", async (c) => {
  const account = currentAccount(c);
  const body = await parseBody(c, Consent);
  const kept = state.applications.get(body.client_id);
  if (!kept) throw notFound("This application");
  const { redirect_uris, id } = kept.application;
  const scopes = body.scope.split(/[ +]/).filter(Boolean);
  const target = body.redirect_uri ?? redirect_uris[0];
  // An unregistered redirect URI could belong to an attacker.
  if (target !== undefined && !redirect_uris.includes(target))
    throw badField("redirect_uri", "This application doesn't know the address it wants to return to.");
  if (scopes.includes("bot")) {
    if (!kept.application.bot_public && kept.ownerId !== account.user.id) throw forbidden();
    addBot(c, account.user.id, id, body);
  }
  const earlier = account.authorizations.get(id)?.scopes ?? [];
  account.authorizations.set(id, { scopes: [...new Set([...earlier, ...scopes])], authorized_at: isoTime() });
  const url = new URL(target ?? `${state.origin}/channels/${body.guild_id ?? "@me"}`);
  if (target) url.searchParams.set("code", randomCode(24));
  if (body.state) url.searchParams.set("state", body.state);
  return c.json({ redirect_to: url.href });
});

function addBot(c: Context, userId: Id, botId: Id, body: v.InferOutput<typeof Consent>): void {
  const guild = state.guilds.get(body.guild_id ?? "");
  if (!guild?.members.has(userId)) throw badField("guild_id", "Choose a community.");
  demand(userId, "MANAGE_GUILD", guild);
  if (guild.members.has(botId)) throw new Refusal(400, "BOT_ALREADY_IN_GUILD", "This bot is in the community already.");
  // Users can't give a bot permissions that they don't have themselves.
  const permissions = String(parsePermissions(body.permissions) & permissionsIn(guild, userId));
  const role = addRole(guild, { name: state.users.get(botId)!.username, permissions });
  broadcast(membersOf(guild), "GUILD_ROLE_CREATE", { guild_id: guild.record.id, role });
  join(guild, botId, { roles: [role.id] });
  addAuditEntry(c, guild, userId, "botAdded", { target_id: botId });
}
