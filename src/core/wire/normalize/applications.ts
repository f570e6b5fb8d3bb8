import type { Application, Authorization, PublicApplication } from "../account";
import { boolean, flag, id, listOf, name, nullable, optional, shape, string, text, time, withDefault } from "./fields";

const summary = { id, name: withDefault(name, ""), icon: nullable(string) };

export const normalizeApplication = shape<Application>({
  ...summary,
  redirect_uris: listOf(string),
  bot_public: withDefault(boolean, true),
  bot_require_code_grant: flag,
  client_secret: optional(string),
  bot: optional(
    shape<NonNullable<Application["bot"]>>({
      id,
      username: text,
      discriminator: text,
      avatar: nullable(string),
      banner: nullable(string),
      bio: nullable(string),
      token: optional(string),
    }),
  ),
});

export const normalizePublicApplication = shape<PublicApplication>({
  ...summary,
  description: nullable(string),
  redirect_uris: listOf(string),
});

export const normalizeAuthorization = shape<Authorization>({
  application: shape<Authorization["application"]>(summary),
  scopes: listOf(string),
  authorized_at: nullable(time),
});
