import { type Context, Hono } from "hono";
import * as v from "valibot";
import { STAFF_FLAG } from "../../src/core/api/constants.ts";
import type { UserGuildSettings } from "../../src/core/wire/settings.ts";
import type { PrivateUser } from "../../src/core/wire/users.ts";
import { endLogin, loginsOf, replaceLogin } from "../auth/logins.ts";
import { sendLink } from "../auth/mailedLinks.ts";
import { sudoAccount } from "../auth/sudo.ts";
import { broadcast, only } from "../gateway/broadcast.ts";
import { refreshPresence } from "../gateway/presence.ts";
import { badField, notFound } from "../http/refusal.ts";
import {
  type Body,
  bioIn,
  bodyOf,
  currentAccount,
  currentLogin,
  deviceOf,
  flagIn,
  noContent,
  parseBody,
  parseField,
  textIn,
} from "../http/request.ts";
import * as field from "../http/schemas.ts";
import { pictureIn } from "../media/pictures.ts";
import { type Account, state } from "../state.ts";
import { findByTag, freeDiscriminator, guildSettingsOf, PASSWORD_LENGTH, setPassword } from "./accounts.ts";
import { meetRequiredActions } from "./requiredActions.ts";
import { GuildSettingsUpdate, UserSettingsUpdate } from "./settingsSchemas.ts";
import { broadcastUser } from "./users.ts";

export const me = new Hono();

const OWN_FLAGS = [
  "premium_badge_hidden",
  "premium_badge_masked",
  "premium_badge_timestamp_hidden",
  "premium_badge_sequence_hidden",
  "has_unread_gift_inventory",
  "has_dismissed_premium_onboarding",
] as const;

me.get("/users/@me", (c) => c.json(currentAccount(c).user));

me.patch("/users/@me", async (c) => {
  const input = await bodyOf(c);
  const isGuarded = "new_password" in input || "email_token" in input;
  const { account, body } = isGuarded ? await sudoAccount(c) : { account: currentAccount(c), body: input };
  const password = textIn(body, "new_password", PASSWORD_LENGTH);
  // `addressIn` comes last: it uses up the e-mail token, which must stay valid if another field is refused.
  const changes = { ...nameIn(account, body), ...(await profileFieldsIn(account, body)), ...addressIn(account, body) };
  Object.assign(account.user, changes);
  if (changes.email) meetRequiredActions(account, "EMAIL");
  if (password) setPassword(account, password);
  broadcastUser(account);
  return c.json({ ...account.user, ...(password && { token: renewLogin(c) }) });
});

/** Signs out all other devices after a change of password, and returns this device's new token. */
function renewLogin(c: Context): string {
  const login = currentLogin(c);
  for (const other of loginsOf(login.userId)) if (other !== login) endLogin(other);
  return replaceLogin(login, deviceOf(c)).token;
}

function nameIn({ user }: Account, body: Body): Partial<PrivateUser> {
  const username = textIn(body, "username", [1, 32]) ?? user.username;
  if (!/^\w+$/.test(username)) throw badField("username", "Use letters, digits and underscores only.");
  const requested = textIn(body, "discriminator", [4, 4]) ?? user.discriminator;
  if (username === user.username && requested === user.discriminator) return {};
  if (!/^\d{4}$/.test(requested)) throw badField("discriminator", "Use four digits.");
  const holder = findByTag(username, requested);
  const isTaken = holder && holder.id !== user.id;
  if (isTaken && user.premium_type)
    throw badField("discriminator", "Somebody already has this name with these digits.");
  if (!user.premium_type && requested !== user.discriminator)
    throw badField("discriminator", "Choosing the digits needs a premium account.");
  return { username, discriminator: isTaken ? freeDiscriminator(username) : requested };
}

async function profileFieldsIn({ user }: Account, body: Body): Promise<Partial<PrivateUser>> {
  const isPremium = user.premium_type > 0;
  const changes: Partial<PrivateUser> = {};
  if (body.bio !== undefined) changes.bio = bioIn(body, isPremium);
  const lengths = { global_name: 32, pronouns: 40 } as const;
  for (const key of ["global_name", "pronouns"] as const) {
    if (body[key] === null) changes[key] = null;
    else if (body[key] !== undefined) changes[key] = textIn(body, key, [0, lengths[key]])?.trim() || null;
  }
  if (body.accent_color !== undefined) changes.accent_color = parseField(body, "accent_color", v.nullable(field.color));
  for (const key of OWN_FLAGS) {
    const isOn = flagIn(body, key);
    if (isOn !== undefined) changes[key] = isOn;
  }
  if (body.has_unread_gift_inventory === false) changes.unread_gift_inventory_count = 0;
  const override = flagIn(body, "premium_enabled_override");
  if (override !== undefined && user.flags & STAFF_FLAG) changes.premium_enabled_override = override;
  const avatar = await pictureIn(body, "avatar", `avatars/${user.id}`, isPremium);
  if (avatar !== undefined)
    Object.assign(changes, { avatar: avatar?.hash ?? null, avatar_color: avatar?.color ?? null });
  const banner = await pictureIn(body, "banner", `banners/${user.id}`, isPremium);
  if (banner && !isPremium) throw badField("banner", "Banners need a premium account.");
  if (banner !== undefined)
    Object.assign(changes, { banner: banner?.hash ?? null, banner_color: banner?.color ?? null });
  return changes;
}

/** Returns the new e-mail address for the token from its verification. */
function addressIn(account: Account, body: Body): Partial<PrivateUser> {
  if (body.email_token === undefined) return {};
  const { user } = account;
  const change = state.emailChanges.get(String(body.email_token));
  if (change?.userId !== user.id) throw badField("email", "This check is too old. Please start again.");
  state.emailChanges.delete(String(body.email_token));
  // The old address gets a link that reverts the change.
  if (user.email && user.verified) sendLink("email-changed", account);
  return { email: change.email, verified: true };
}

me.get("/users/check-tag", (c) => {
  const { username = "", discriminator = "" } = c.req.query();
  return c.json({ taken: Boolean(findByTag(username, discriminator)) });
});

me.patch("/users/@me/settings", async (c) => {
  const { settings, user } = currentAccount(c);
  const input = await parseBody(c, UserSettingsUpdate);
  Object.assign(settings, input);
  for (const { login, presence } of state.sessions.values()) {
    if (login.userId !== user.id) continue;
    if (input.status) presence.status = input.status;
    if (input.custom_status !== undefined) presence.custom_status = input.custom_status;
  }
  broadcast(only(user.id), "USER_SETTINGS_UPDATE", settings);
  refreshPresence(user.id);
  return c.json(settings);
});

me.patch("/users/@me/guilds/:g/settings", async (c) => {
  const account = currentAccount(c);
  const id = c.req.param("g");
  if (!["@me", "1337"].includes(id) && !state.guilds.get(id)?.members.has(account.user.id)) throw notFound();
  const settings: UserGuildSettings = guildSettingsOf(account, id);
  const { channel_overrides, ...input } = await parseBody(c, GuildSettingsUpdate);
  Object.assign(settings, input);
  if (channel_overrides !== undefined)
    settings.channel_overrides = Object.fromEntries(
      Object.entries(channel_overrides ?? {}).map(([channel_id, override]) => [
        channel_id,
        { channel_id, ...override },
      ]),
    );
  settings.version++;
  broadcast(only(account.user.id), "USER_GUILD_SETTINGS_UPDATE", settings);
  return c.json(settings);
});

me.put("/users/@me/notes/:u", async (c) => {
  const { user, notes } = currentAccount(c);
  const id = c.req.param("u");
  const note = textIn(await bodyOf(c), "note", [0, 256]) ?? "";
  if (note) notes.set(id, note);
  else notes.delete(id);
  broadcast(only(user.id), "USER_NOTE_UPDATE", { id, note });
  return noContent(c);
});
