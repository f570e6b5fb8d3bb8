import { i18n, type MessageDescriptor } from "@lingui/core";
import { msg } from "@lingui/core/macro";
import { apiPath } from "@/core/api/Endpoints";
import { HttpClient } from "@/core/http/HttpClient";
import { loggedRequests } from "@/core/http/loggedRequests";
import type { Authorization } from "@/core/wire/account";
import type { Id } from "@/core/wire/common";
import { normalizeAuthorization } from "@/core/wire/normalize/applications";
import { listOf } from "@/core/wire/normalize/fields";

/** What an application may do, by the scope it asks for. A scope outside the table is shown by its bare name. */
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

/** A scope comes from a link, so it may be any word. One without a description is shown by its name. */
export const describeScope = (scope: string): string =>
  Object.hasOwn(OAUTH2_SCOPE_DESCRIPTIONS, scope) ? i18n._(OAUTH2_SCOPE_DESCRIPTIONS[scope]!) : scope;
