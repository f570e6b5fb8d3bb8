import { expect, test } from "vitest";
import { signIn } from "@/app/testing";
import { login } from "./loginRequests";

test("a login answer with `mfa: false` signs in without a second factor", async () => {
  const { platform, me } = await signIn();
  const email = "ada@home.test";
  const body = { mfa: false, token: "new", user_id: me.id };
  platform.fail({ user_id: email, method: "POST", path: "/auth/login", status: 200, body });
  await expect(login({ email, password: me.password })).resolves.toMatchObject({ step: "done" });
});
