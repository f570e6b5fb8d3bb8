import { expect, test } from "@playwright/test";

/** The requests that no page of these tests can make with success, and why. */
const EXCEPTIONS: Record<string, string> = {
  "POST /api/webhooks/:w/:token": "other programs ask it",
  "GET /api/auth/handoff/:code/status": "asked of another instance",
  "POST /api/v1/auth/ip-authorization/resend": "half a minute after the first mail",
  "POST /api/v1/users/@me/email-change/resend-original": "the same; securityRequests.test.ts asks it",
  "POST /api/v1/users/@me/email-change/resend-new": "the same; securityRequests.test.ts asks it",
  "DELETE /api/v1/channels/:c/messages/ack": "goes out by itself; staleReadStates.test.ts",
  "GET /api/v1/channels/:c/messages/:m": "only for what an answer left out; collections.test.ts",
  "GET /api/v1/streams/:key/preview": "the local platform makes no previews",
  "POST /api/v1/users/@me/messages/delete/test": "staff's tool",
  "POST /api/v1/users/@me/push/subscribe": "needs a push service",
  "GET /api/v1/users/@me/push/subscriptions": "needs a push service",
  "DELETE /api/v1/users/@me/push/subscriptions/:subscription": "needs a push service",
};

// Runs after all other tests, and only if none of them was left out: see playwright.config.ts.
test("every request that the platform answers was made by a page", async ({ request }) => {
  const unasked: string[] = await (await request.get("/api/test/unasked")).json();
  expect(unasked.filter((route) => !(route in EXCEPTIONS))).toEqual([]);
});
