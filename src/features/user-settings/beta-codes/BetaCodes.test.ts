import { expect, test } from "vitest";
import { signIn } from "@/app/testing";
import { BetaCodes } from "./BetaCodes";

test("a beta code admits one other user, and none after it has been revoked", async () => {
  const { platform, me, others } = await signIn();
  const [ben, cleo] = [others[0]!, others[1]!];
  for (const { id } of others) platform.changeUser(id, { pending_manual_verification: true });
  const redeem = (who: typeof me, beta_code: string) =>
    who.request("POST", "/users/@me/redeem-beta-code", { beta_code });
  const codes = new BetaCodes();
  await codes.list.load();
  await codes.create();
  await codes.create();
  const [given, revoked] = codes.unclaimed.map(({ code }) => code) as [string, string];
  await codes.revoke(revoked);

  await expect(redeem(me, given)).rejects.toThrow("400");
  await redeem(ben, ` ${given.toLowerCase()} `);
  expect(await ben.request("GET", "/users/@me")).toMatchObject({ pending_manual_verification: false });
  for (const code of [given, revoked]) await expect(redeem(cleo, code)).rejects.toThrow("400");

  // The page doesn't know yet that Ben has claimed the code.
  await codes.revoke(given);
  expect(codes.list.items).toMatchObject([{ code: given, redeemer: { id: ben.id } }]);
  expect(codes.allowance).toBe(2);

  await codes.create();
  expect(codes.nextResetAt).not.toBeNull();
});

test("registering with a beta code uses it up", async () => {
  const { me } = await signIn();
  const { code } = await me.request("POST", "/users/@me/beta-codes");
  const register = (beta_code: string) =>
    me.request("POST", "/auth/register", { beta_code, date_of_birth: "2001-02-03", consent: true });
  const { user_id } = await register(code);
  await expect(register(code)).rejects.toThrow("beta_code");
  await register("");
  expect((await me.request("GET", "/users/@me/beta-codes")).beta_codes).toMatchObject([{ redeemer: { id: user_id } }]);
});
