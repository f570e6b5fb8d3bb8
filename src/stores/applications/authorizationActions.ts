import { i18n, type MessageDescriptor } from "@lingui/core";
import { msg } from "@lingui/core/macro";
import { apiPath } from "@/core/api/Endpoints";
import { HttpClient } from "@/core/http/HttpClient";
import { loggedRequests } from "@/core/http/loggedRequests";
import type { Authorization } from "@/core/wire/account";
import type { Id } from "@/core/wire/common";
import { normalizeAuthorization } from "@/core/wire/normalize/applications";
import { listOf } from "@/core/wire/normalize/fields";

const OAUTH2_SCOPE_DESCRIPTIONS: Readonly<Record<string, MessageDescriptor>> = {
  identify: msg`Access your basic profile information (username, avatar, etc.)`,
  email: msg`View your email address`,
  guilds: msg`View the communities you are a member of`,
  bot: msg`Add a bot to a community with requested permissions`,
  "applications.commands": msg`Manage slash commands for this application`,
};

const request = loggedRequests("OAuth2Authorization");

export async function listAuthorizations(signal?: AbortSignal): Promise<Authorization[]> {
  const { body } = await HttpClient.get({ url: "/oauth2/@me/authorizations", signal });
  return listOf(normalizeAuthorization)(body);
}

export const deauthorizeApplication = (applicationId: Id) =>
  request("deauthorize application", HttpClient.delete(apiPath`/oauth2/@me/authorizations/${applicationId}`));

/** Returns a scope's description, or the scope itself if it is unknown: scopes come from links and may be any word. */
export const describeScope = (scope: string): string =>
  Object.hasOwn(OAUTH2_SCOPE_DESCRIPTIONS, scope) ? i18n._(OAUTH2_SCOPE_DESCRIPTIONS[scope]!) : scope;
