import { createECDH } from "node:crypto";
import { Hono } from "hono";
import type { Instance } from "../../src/core/wire/instance.ts";

/** The private key isn't kept: this server stores push subscriptions, but never sends a push. */
const publicPushKey = createECDH("prime256v1").generateKeys("base64url");

export const instance = new Hono();

instance.get("/api/instance", (c) => {
  const { origin, port, protocol } = new URL(c.req.url);
  const host = (name: string) => `${protocol}//${name}.localhost${port && `:${port}`}`;
  return c.json<Instance>({
    api_code_version: 1,
    endpoints: {
      api: `${origin}/api`,
      api_public: `${origin}/api`,
      gateway: `${origin}/gateway`,
      media: `${origin}/media`,
      cdn: `${origin}/s3`,
      webapp: origin,
      marketing: `${origin}/www`,
      admin: `${origin}/www/admin`,
      // The client recognizes short links only if their host isn't the web app's.
      invite: host("invite"),
      gift: host("gift"),
    },
    captcha: { provider: "none", hcaptcha_site_key: null, turnstile_site_key: null },
    features: { sms_mfa_enabled: true, voice_enabled: true, stripe_enabled: true, self_hosted: false },
    push: { public_vapid_key: publicPushKey },
  });
});

/** The build that is served; the client offers an update when it runs another one. */
instance.get("/version.json", (c) =>
  c.json({
    sha: process.env.PUBLIC_BUILD_SHA ?? "dev",
    buildNumber: Number(process.env.PUBLIC_BUILD_NUMBER ?? 0),
  }),
);
