import { type PermissionName, permissionNamesToString } from "@/core/api/Permissions";
import type { Application } from "@/core/wire/account";
import type { Id } from "@/core/wire/common";
import { Routes } from "@/router/Routes";
import type { ApplicationChanges, BotChanges } from "../applicationActions";

/** `avatar` and `banner` are undefined while untouched, null when removed, or a newly chosen data URL. */
export const toApplicationValues = ({ name, bot_public, redirect_uris, bot }: Application) => ({
  name,
  bot_public,
  redirect_uris: redirect_uris.length > 0 ? redirect_uris : [""],
  username: bot?.username ?? "",
  discriminator: bot?.discriminator ?? "",
  bio: bot?.bio ?? "",
  avatar: undefined as string | null | undefined,
  banner: undefined as string | null | undefined,
});
export type ApplicationValues = ReturnType<typeof toApplicationValues>;

export const cleanRedirectUris = (uris: readonly string[]) => uris.map((uri) => uri.trim()).filter(Boolean);

/** The bodies of the two requests that save the form. An empty one isn't sent. */
export function findApplicationChanges(saved: Application, values: ApplicationValues, canChangeDiscriminator: boolean) {
  const application: ApplicationChanges = {};
  const name = values.name.trim();
  const uris = cleanRedirectUris(values.redirect_uris);
  if (name !== saved.name) application.name = name;
  if (uris.join("\n") !== saved.redirect_uris.join("\n")) application.redirect_uris = uris;
  if (values.bot_public !== saved.bot_public) application.bot_public = values.bot_public;

  const bot: BotChanges = {};
  if (saved.bot) {
    const { username, discriminator, avatar, banner } = values;
    const bio = values.bio.trim();
    if (username && username !== saved.bot.username) bot.username = username;
    if (canChangeDiscriminator && discriminator && discriminator !== saved.bot.discriminator)
      bot.discriminator = discriminator;
    if (avatar !== undefined) bot.avatar = avatar;
    if (banner !== undefined) bot.banner = banner;
    if (bio !== (saved.bot.bio ?? "").trim()) bot.bio = bio || null;
  }
  return { application, bot };
}

export const OFFERED_SCOPES = ["identify", "email", "guilds", "bot"];

export interface AuthorizeChoices {
  scopes: readonly string[];
  permissions: readonly PermissionName[];
  redirectUri: string | null;
}

/** Empty while no scope is chosen. */
export function buildAuthorizeUrl(
  origin: string,
  clientId: Id,
  { scopes, permissions, redirectUri }: AuthorizeChoices,
): string {
  if (scopes.length === 0) return "";
  const hasBot = scopes.includes("bot");
  const query = new URLSearchParams({
    client_id: clientId,
    scope: OFFERED_SCOPES.filter((scope) => scopes.includes(scope)).join(" "),
  });
  if (hasBot && permissions.length > 0) query.set("permissions", permissionNamesToString(permissions));
  if (redirectUri) query.set("redirect_uri", redirectUri);
  if (redirectUri || !hasBot) query.set("response_type", "code");
  return `${origin}${Routes.OAUTH_AUTHORIZE}?${query}`;
}
