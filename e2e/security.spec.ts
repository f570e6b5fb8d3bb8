import { randomInt } from "node:crypto";
import { expect, type Locator, type Page, test } from "@playwright/test";
import jsQR from "jsqr";
import sharp from "sharp";
import { codeAt } from "../server/auth/totp.ts";
import { callApi, fillLogin, mailedLink, openAs, openWorld, type Person } from "./world.ts";

const dialog = (page: Page, name: string) => page.getByRole("dialog", { name, exact: true });
const press = (scope: Page | Locator, name: string) => scope.getByRole("button", { name, exact: true }).click();

const failNext = (page: Page, user_id: string, method: string, path: string, fault: object = {}) =>
  page.request.post("/api/test/fail", {
    data: { user_id, method, path, status: 400, body: { message: "Not today." }, ...fault },
  });

async function sentCode(page: Page, to: string): Promise<string> {
  const mails: { to: string; code?: string }[] = await (await page.request.get("/api/test/outbox")).json();
  return mails.findLast((mail) => mail.to === to && mail.code)?.code ?? "";
}

async function showTab(page: Page) {
  await press(page, "User Settings");
  await page.getByRole("tab", { name: "Security & Login" }).click();
}

async function openTab(page: Page, person: Person) {
  await openAs(page, person, "/channels/@me");
  await showTab(page);
}

async function logOut(page: Page) {
  await press(page, "Log Out");
  const freshPage = page.waitForEvent("load");
  await press(dialog(page, "Leaving so soon?"), "Log Out");
  await freshPage;
}

async function proveIdentity(page: Page, label: string, proof: string) {
  const prompt = dialog(page, "Verify your identity");
  await prompt.getByRole("textbox", { name: label }).fill(proof);
  await press(prompt, "Continue");
  await expect(prompt).toBeHidden();
}

/** Verifies a random phone number and returns it. The local platform places every user in Austria. */
async function verifyPhone(page: Page, scope: Locator) {
  const digits = String(randomInt(6_000_000_000, 7_000_000_000));
  await scope.getByRole("textbox", { name: "Phone number" }).fill(digits);
  await page.keyboard.press("Enter");
  const code = page.getByLabel("Verification code");
  await code.waitFor();
  await code.fill(await sentCode(page, `+43${digits}`));
  await page.keyboard.press("Enter");
  return `+43${digits}`;
}

test("a captcha of either provider is solved over the sign-in form, and the login finishes", async ({ page }) => {
  const [me] = (await openWorld(page)).accounts;
  await page.route("**/api/instance", async (route) => {
    const captcha = { provider: "turnstile", turnstile_site_key: "t-key", hcaptcha_site_key: "h-key" };
    await route.fulfill({ json: { ...(await (await route.fetch()).json()), captcha } });
  });
  await page.route(/api\.js\?render=explicit/, (route) => {
    const onLoad = new URL(route.request().url()).searchParams.get("onload")!;
    const body = `window.${onLoad.replace("Loaded", "")} = {
      render(box, { sitekey, callback }) {
        box.appendChild(Object.assign(document.createElement("button"), { textContent: "Solve " + sitekey, onclick: () => callback("solved") }));
      },
      remove() {},
    }; ${onLoad}();`;
    return route.fulfill({ body, contentType: "text/javascript" });
  });
  const demand = (code: string, message: string) =>
    failNext(page, me.email, "POST", "/auth/login", { body: { code, message } });

  await page.goto("/login");
  await demand("CAPTCHA_REQUIRED", "Prove it.");
  await fillLogin(page, me);
  await press(dialog(page, "Verify You're Human"), "Cancel");
  await expect(page.getByRole("dialog")).toBeHidden();
  await expect(page.locator("[aria-invalid]")).toHaveCount(0);

  await demand("CAPTCHA_REQUIRED", "Prove it.");
  await demand("INVALID_CAPTCHA", "That was wrong.");
  await fillLogin(page, me);
  await press(page, "Solve t-key");
  await expect(page.getByText("That was wrong.")).toBeVisible();
  await press(page, "Having issues? Try hCaptcha instead");
  const repeated = page.waitForRequest("**/auth/login");
  await press(page, "Solve h-key");
  expect((await repeated).headers()).toMatchObject({ "x-captcha-token": "solved", "x-captcha-type": "hcaptcha" });
  await expect(page).toHaveURL(/channels/);
});

test("a changed address or password keeps this device signed in, and an accepted code isn't asked for again", async ({
  page,
}) => {
  const [me] = (await openWorld(page)).accounts;
  const email = `new-${me.email}`;
  await openTab(page, me);
  await press(page, "Change Email");
  const change = dialog(page, "Change your email");
  await press(change, "Start");
  await expect(change.getByRole("button", { name: /^Resend \(\d+s\)/ })).toBeDisabled();
  await change.getByLabel("Verification code").fill(await sentCode(page, me.email));
  await press(change, "Verify");
  await change.getByRole("textbox", { name: "New email" }).fill(email);
  await press(change, "Send code");
  await change.getByLabel("Verification code").waitFor();
  await change.getByLabel("Verification code").fill(await sentCode(page, email));
  await failNext(page, me.user_id, "PATCH", "/users/@me");
  await press(change, "Confirm");
  await expect(change.getByText("Not today.")).toBeVisible();
  await press(change, "Confirm");
  await proveIdentity(page, "Password", me.password);
  await press(page, "Reveal");
  await expect(page.getByText(email)).toBeVisible();

  await press(page, "Change Password");
  await expect(page.locator("[autocomplete=username]")).toHaveValue(email);
  await page.getByRole("textbox", { name: /^New password/ }).fill("a better secret");
  await page.getByLabel("Confirm new password").fill("a better secret");
  await press(page, "Continue");
  await expect(page.getByText("Password changed")).toBeVisible();
  await page.getByRole("tab", { name: "Linked Devices" }).click();
  await expect(page.getByText("Current Device")).toBeVisible();

  await page.goto(await mailedLink(page, me));
  await page.getByLabel("New password", { exact: true }).fill("mine after all");
  await page.getByLabel("Confirm new password").fill("mine after all");
  await press(page, "Restore account");
  await expect(page).toHaveURL(/channels/);
  expect(await callApi(page, me, "GET", "/users/@me").catch(String)).toContain("401");
});

test("an authenticator app, backup codes and SMS are added, guard the next login, and are removed", async ({
  page,
  browser,
}) => {
  const [me] = (await openWorld(page)).accounts;
  await openTab(page, me);
  await press(page, "Enable");
  const setup = dialog(page, "Setup authenticator app");
  const secret = (await setup.locator("pre").innerText()).replaceAll(" ", "").toUpperCase();
  const uri = `otpauth://totp/Nembra:${encodeURIComponent(me.email)}?secret=${secret}&issuer=Nembra`;
  const shot = await setup.getByRole("img", { name: "QR code" }).screenshot({ animations: "disabled" });
  const { data, info } = await sharp(shot).ensureAlpha().raw().toBuffer({ resolveWithObject: true });
  expect(jsQR(new Uint8ClampedArray(data), info.width, info.height)?.data).toBe(uri);
  await setup.getByRole("textbox").fill(codeAt(secret, Date.now()));
  await press(setup, "Continue");
  await proveIdentity(page, "Password", me.password);

  const codes = dialog(page, "Backup codes").locator("code");
  const outdated = await codes.first().innerText();
  await press(page, "Regenerate");
  await press(dialog(page, "Regenerate backup codes"), "Regenerate");
  await expect(codes.first()).not.toHaveText(outdated);
  const backupCode = await codes.first().innerText();
  await press(page, "I have saved the codes");

  const other = await (await browser.newContext()).newPage();
  await other.goto("/login");
  await fillLogin(other, me);
  await other.getByLabel("Code").fill(backupCode);
  await press(other, "Log in");
  await expect(other).toHaveURL(/channels/);

  await press(page, "Add Phone");
  const phone = await verifyPhone(page, dialog(page, "Add phone number"));
  await expect(page.getByText(`Phone number added: ${phone}`)).toBeVisible();
  await press(page, "Enable");
  await failNext(page, me.user_id, "POST", "/users/@me/mfa/sms/enable");
  await press(page, "Enable SMS 2FA");
  await expect(dialog(page, "Enable SMS Two-Factor Authentication").getByText("Not today.")).toBeVisible();
  await press(page, "Enable SMS 2FA");
  await expect(page.getByText("SMS two-factor authentication is enabled")).toBeVisible();

  await press(other, "User Settings");
  await logOut(other);
  await fillLogin(other, me);
  await other.getByLabel("Code").fill(backupCode);
  await press(other, "Log in");
  await expect(other.getByLabel("Code")).toHaveAttribute("aria-invalid", "true");
  await press(other, "Try another method");
  await press(other, "SMS Code");
  await press(other, "Send SMS Code");
  await expect(other.getByRole("button", { name: "Send SMS Code" })).toBeHidden();
  await other.getByLabel("Code").fill(await sentCode(page, phone));
  await press(other, "Log in");
  await expect(other).toHaveURL(/channels/);

  await page.getByRole("button", { name: "Disable", exact: true }).last().click();
  await press(page, "Disable SMS 2FA");
  const prompt = dialog(page, "Verify your identity");
  await press(prompt, "SMS Code");
  await press(prompt, "Send SMS Code");
  await prompt.getByRole("textbox", { name: "SMS Code" }).waitFor();
  await proveIdentity(page, "SMS Code", await sentCode(page, phone));
  await press(page, "Enable");
  await press(page, "Enable SMS 2FA");
  await expect(page.getByText("SMS two-factor authentication is enabled")).toBeVisible();

  await press(page, "Remove");
  await press(page, "Remove Phone");
  await press(prompt, "Authenticator App");
  await proveIdentity(page, "Authenticator code", codeAt(secret, Date.now()));
  await expect(page.getByText("SMS Backup")).toBeHidden();
  await press(page, "Disable");
  const removal = dialog(page, "Remove authenticator app");
  await removal.getByRole("textbox").fill(codeAt(secret, Date.now()));
  await press(removal, "Continue");
  await expect(removal).toHaveCount(0);
  await expect(page.getByRole("button", { name: "View Codes" })).toBeHidden();

  await page.getByRole("tab", { name: "Linked Devices" }).click();
  await press(page, "Revoke device");
  await press(page, "Continue");
  await expect(page.getByText("Other Devices")).toBeHidden();
  await expect(other).toHaveURL(/login/);
});

test("a passkey is added and renamed, signs in, and proves the identity for its own deletion", async ({
  page,
  context,
}) => {
  const [me] = (await openWorld(page)).accounts;
  // Safari 18.0 lacks these functions.
  await page.addInitScript(() => {
    Reflect.deleteProperty(PublicKeyCredential, "parseCreationOptionsFromJSON");
    Reflect.deleteProperty(PublicKeyCredential, "parseRequestOptionsFromJSON");
    Reflect.deleteProperty(PublicKeyCredential.prototype, "toJSON");
  });
  const devTools = await context.newCDPSession(page);
  await devTools.send("WebAuthn.enable");
  await devTools.send("WebAuthn.addVirtualAuthenticator", {
    options: {
      protocol: "ctap2",
      transport: "internal",
      hasResidentKey: true,
      hasUserVerification: true,
      isUserVerified: true,
    },
  });
  await page.goto("/login");
  await fillLogin(page, me);
  await showTab(page);
  await press(page, "Add Passkey");
  await proveIdentity(page, "Password", me.password);
  await page.getByLabel("Passkey Name").fill("Laptop");
  await press(page, "Save");
  await press(page, "Rename");
  await page.getByLabel("Passkey Name").last().fill("Desk");
  await page.keyboard.press("Enter");
  await expect(page.getByText("Desk", { exact: true })).toBeVisible();

  await logOut(page);
  await press(page, "Log in with a passkey");
  await press(page, "User Settings");
  await logOut(page);
  await fillLogin(page, me);
  await press(page, "Security Key / Passkey");
  await showTab(page);
  await expect(page.getByText(/Last used/)).toBeVisible();
  await press(page, "Delete");
  await press(page, "Delete Passkey");
  await dialog(page, "Verify your identity")
    .getByRole("button", { name: /security key/i })
    .click();
  await expect(page.getByText("No passkeys registered")).toBeVisible();
});

test("a community owner can't delete the account, and disabled or deleted accounts are forgotten", async ({ page }) => {
  const [, me] = (await openWorld(page)).accounts;
  const guild = await callApi(page, me, "POST", "/guilds", { name: "Still mine" });
  await page.goto("/login");
  await fillLogin(page, me);
  await showTab(page);
  await press(page, "Delete Account");
  await expect(dialog(page, "Cannot Delete Account").getByText("Still mine")).toBeVisible();
  await press(page, "OK");
  await callApi(page, me, "POST", `/guilds/${guild.id}/delete`, { password: me.password });
  await expect(page.locator(`[href*="${guild.id}"]`)).toHaveCount(0);

  for (const [name, path, confirmation] of [
    ["Disable Account", "/users/@me/disable", "Account disabled"],
    ["Delete Account", "/users/@me/delete", "Account scheduled for deletion"],
  ] as const) {
    await press(page, name);
    await failNext(page, me.user_id, "POST", path);
    await press(dialog(page, name), name);
    await expect(dialog(page, name).getByText("Not today.")).toBeVisible();
    await press(dialog(page, name), name);
    const freshPage = page.waitForEvent("load");
    await proveIdentity(page, "Password", me.password);
    await freshPage;
    await expect(page.getByRole("heading", { name: confirmation })).toBeVisible();
    await page.getByRole("link", { name: "Return to login" }).click();
    expect(await page.evaluate(() => JSON.stringify(localStorage))).not.toContain(me.user_id);
    // If the account were still stored, a list of accounts would replace the form.
    await fillLogin(page, me);
    if (name === "Delete Account") await expect(page.getByText("Your account won't be deleted")).toBeVisible();
    await showTab(page);
  }
});

test("a required action can't be dismissed, and ends with the verification or by logging out", async ({ page }) => {
  const [me] = (await openWorld(page)).accounts;
  const demand = (action: string) =>
    page.request.post("/api/test/user", { data: { user_id: me.user_id, required_actions: [action] } });
  const cover = dialog(page, "Account Verification Required");
  await page.setViewportSize({ width: 390, height: 844 });
  await demand("REQUIRE_VERIFIED_EMAIL_OR_VERIFIED_PHONE");
  await openAs(page, me, "/channels/@me");
  await cover.waitFor();
  await page.keyboard.press("Escape");
  await page.mouse.click(2, 2);
  await cover.getByText("Phone", { exact: true }).click();
  await verifyPhone(page, cover);
  await proveIdentity(page, "Password", me.password);
  await expect(cover).toBeHidden();

  await demand("REQUIRE_VERIFIED_EMAIL");
  await press(cover, "Resend Verification Email");
  await expect(page.getByText("Verification email sent!")).toBeVisible();
  const mailbox = await page.context().newPage();
  await mailbox.goto(await mailedLink(page, me));
  await expect(cover).toBeHidden();

  // A demand replaces a dialog that is open.
  const errors: string[] = [];
  page.on("console", (line) => line.type() === "error" && errors.push(line.text()));
  await page.setViewportSize({ width: 1280, height: 800 });
  await showTab(page);
  await demand("REQUIRE_VERIFIED_PHONE");
  await cover.waitFor();
  await expect(page.getByRole("dialog", { includeHidden: true })).toHaveCount(1);
  expect(errors).toEqual([]);
  await logOut(page);
  await expect(page).toHaveURL(/login/);
  await expect(cover).toBeHidden();
});

test("a visitor reports illegal content with a verified address", async ({ page }) => {
  const email = `reporter-${randomInt(1e9)}@example.org`;
  await page.goto("/report");
  await page.getByText("Report a User Profile").click();
  await page.getByLabel("Email Address").fill(email);
  await press(page, "Send Verification Code");
  const code = page.getByLabel("Verification Code");
  await code.fill("abcd 1234 xyz");
  await expect(code).toHaveValue("ABCD-1234");
  await press(page, "Verify Code");
  await expect(page.getByRole("alert").filter({ hasText: "invalid or expired" })).toBeVisible();
  await code.fill((await sentCode(page, email)).toLowerCase());
  await press(page, "Verify Code");
  for (const [label, name] of [
    ["Violation Category", "Spam Account"],
    ["Country of Residence", "Greece"],
  ] as const) {
    await page.getByRole("combobox", { name: label }).click();
    await page.getByRole("option", { name }).click();
  }
  await page.getByLabel("Full Legal Name").fill("Ada Lovelace");
  await expect(page.getByRole("button", { name: "Submit DSA Report" })).toBeDisabled();
  await page.getByLabel("User Tag (optional)").fill("spam#0001");
  await press(page, "Submit DSA Report");
  await expect(page.getByText("Report submitted")).toBeVisible();
});
