import { i18n } from "@lingui/core";
import { OAUTH2_SCOPE_DESCRIPTIONS } from "@/core/api/constants";
import { apiPath } from "@/core/api/Endpoints";
import { HttpClient } from "@/core/http/HttpClient";
import { loggedRequests } from "@/core/http/loggedRequests";
import type { Authorization } from "@/core/wire/account";
import type { Id } from "@/core/wire/common";
import { normalizeAuthorization } from "@/core/wire/normalize/applications";
import { listOf } from "@/core/wire/normalize/fields";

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
