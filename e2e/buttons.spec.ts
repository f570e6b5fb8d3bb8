import { expect, type Page, type Response, test } from "@playwright/test";
import sharp from "sharp";
import { befriend, callApi, drop, openAs, openWorld } from "./world.ts";

// Presses each button that has its own request to the platform, once.

const button = (page: Page, name: string) => page.getByRole("button", { name, exact: true });
const menuItem = (page: Page, name: string) => page.getByRole("menuitem", { name, exact: true });
const dialog = (page: Page, name: string) => page.getByRole("dialog", { name, exact: true });
const railLink = (page: Page, guildId: string) => page.locator(`nav a[href^="/channels/${guildId}"]`).first();
const drawPicture = (size: number) =>
  sharp({ create: { width: size, height: size, channels: 3, background: "teal" } })
    .png()
    .toBuffer();

/** Runs `act`, and expects the request that it sends to succeed. `request` is like "DELETE /invites/". */
async function send(page: Page, request: string, act: () => Promise<unknown>) {
  const [method, path] = request.split(" ") as [string, string];
  const isMeant = (answer: Response) =>
    answer.request().method() === method && new URL(answer.url()).pathname.includes(path);
  const [answer] = await Promise.all([page.waitForResponse(isMeant), act()]);
  expect(answer.ok() ? "" : `${request}: ${answer.status()} ${await answer.text()}`).toBe("");
}

async function openMenu(page: Page, place: ReturnType<Page["locator"]>, item: string) {
  await expect(page.getByRole("menu")).toHaveCount(0);
  await place.click({ button: "right" });
  await menuItem(page, item).click();
}

/** Presses a dialog's last button, which confirms it. */
const confirm = (page: Page, title: string) => dialog(page, title).getByRole("button").last().click();

test("the buttons in a community's settings send requests that succeed", async ({ page }) => {
  test.slow();
  const { accounts, guild_id, channel_id } = await openWorld(page);
  const [ada, ben] = accounts;
  const image = (await drawPicture(320)).toString("base64");
  await callApi(page, ada, "POST", `/guilds/${guild_id}/emojis/bulk`, { emojis: [{ name: "gull", image }] });
  for (const name of ["Crew", "Guest"]) {
    const { id } = await callApi(page, ada, "POST", `/guilds/${guild_id}/roles`, { name });
    await callApi(page, ada, "PATCH", `/guilds/${guild_id}/roles/${id}`, { hoist: true });
    await callApi(page, ada, "PUT", `/guilds/${guild_id}/members/${ben.user_id}/roles/${id}`);
  }
  for (let count = 0; count < 2; count++) await callApi(page, ada, "POST", `/channels/${channel_id}/invites`, {});
  await callApi(page, ada, "POST", `/channels/${channel_id}/webhooks`, { name: "Tide Report" });
  await openAs(page, ada, `/channels/${guild_id}/${channel_id}`);
  await openMenu(page, railLink(page, guild_id), "Community Settings");
  const tab = (name: string) => page.getByRole("tab", { name, exact: true }).click();

  for (const [name, path] of [
    ["Allow Flexible Text Channel Names", "text-channel-flexible-names"],
    ["Show this community in Discovery", "discovery-visibility"],
    ["Disallow Unclaimed Accounts", "disallow-unclaimed-accounts"],
  ] as const) {
    await page.getByRole("switch", { name }).click();
    await send(page, `PATCH ${path}`, () => button(page, "Save Changes").click());
  }

  await tab("Custom Emoji");
  await page.getByRole("button", { name: "Rename :gull:" }).click();
  await page.getByRole("textbox", { name: "Rename :gull:" }).fill("tern");
  await send(page, "PATCH /emojis/", () => page.keyboard.press("Enter"));
  await button(page, "Delete").click();
  await send(page, "DELETE /emojis/", () => confirm(page, "Delete Emoji"));

  await tab("Custom Stickers");
  const chooser = page.waitForEvent("filechooser");
  await button(page, "Upload Sticker").click();
  await (await chooser).setFiles({ name: "wave.png", mimeType: "image/png", buffer: await drawPicture(320) });
  await dialog(page, "Add Sticker").getByLabel("Name").fill("wave");
  await send(page, "POST /stickers", () => button(page, "Create").click());
  await button(page, "Edit").click();
  await dialog(page, "Edit Sticker").getByLabel("Name").fill("breaker");
  await send(page, "PATCH /stickers/", () => button(page, "Save").click());
  await button(page, "Delete").click();
  await send(page, "DELETE /stickers/", () => confirm(page, "Delete Sticker"));

  await tab("Webhooks");
  await page.getByRole("button", { name: /Created by/ }).click();
  await button(page, "Delete Webhook").click();
  await send(page, "DELETE /webhooks/", () => confirm(page, "Delete Webhook"));

  await tab("Invite Links");
  await button(page, "Revoke invite").first().click();
  await send(page, "DELETE /invites/", () => confirm(page, "Revoke invite"));

  await tab("Roles & Permissions");
  await page.getByLabel("Role Name").fill("Sailors");
  await send(page, "PATCH /roles/", () => button(page, "Save Changes").click());
  await button(page, "Custom Hoist Order").click();
  await button(page, "Guest").hover();
  await page.mouse.down();
  const { x, y } = (await button(page, "Sailors").boundingBox())!;
  await page.mouse.move(x + 60, y + 6, { steps: 8 });
  await page.locator("[data-drop]").waitFor();
  await drop(page);
  await send(page, "PATCH /hoist-positions", () => button(page, "Save Changes").click());
  await button(page, "Reset to Default").click();
  await send(page, "DELETE /hoist-positions", () => confirm(page, "Reset to Default"));
  await button(page, "Back to Roles").first().click();
  await button(page, "Delete Role").click();
  await send(page, "DELETE /roles/", () => confirm(page, "Delete Role"));
});

test("the buttons for messages, people and groups send requests that succeed", async ({ page, browser }) => {
  test.slow();
  const { accounts, guild_id, channel_id } = await openWorld(page);
  const [ada, ben, cleo] = accounts;
  const channel = `/channels/${channel_id}`;
  const wave = encodeURIComponent("👋");
  const { id } = await callApi(page, ben, "POST", `${channel}/messages`, { content: `<@${ada.user_id}> surf?` });
  for (const one of [ben, cleo]) await callApi(page, one, "PUT", `${channel}/messages/${id}/reactions/${wave}/@me`);
  const { id: roleId } = await callApi(page, ada, "POST", `/guilds/${guild_id}/roles`, { name: "Crew" });
  await callApi(page, ada, "PUT", `/guilds/${guild_id}/members/${ben.user_id}/roles/${roleId}`);
  await callApi(page, ada, "POST", `/guilds/${guild_id}/channels`, { name: "Bridge", type: 2 });
  await callApi(page, ada, "POST", `${channel}/invites`, {});
  await befriend(page, ada, cleo);
  await openAs(page, ada, `/channels/${guild_id}/${channel_id}`);
  const message = page.getByRole("region", { name: "Messages" }).getByRole("article").filter({ hasText: "surf?" });

  await openMenu(page, message.getByText("surf?"), "Pin Message");
  await send(page, "PUT /pins/", () => button(page, "Pin it real good").click());
  await send(page, "GET /reactions/", () =>
    message.getByRole("button", { name: /reactions/ }).click({ button: "right" }),
  );
  const remove = page.getByRole("button", { name: /^Remove the reaction/ }).first();
  await send(page, "DELETE /reactions/", () => remove.click());
  await page.keyboard.press("Escape");
  await openMenu(page, message.getByText("surf?"), "Remove All Reactions");
  await send(page, "DELETE /reactions", () => confirm(page, "Remove All Reactions"));

  const author = message.getByRole("heading").getByRole("button");
  await openMenu(page, author, "Report User");
  await page.getByRole("radio").first().click();
  await send(page, "POST /reports/user", () => button(page, "Submit Report").click());
  await openMenu(page, author, "Roles");
  await send(page, "DELETE /roles/", () => page.getByRole("menuitemcheckbox", { name: "Crew" }).click());
  await page.keyboard.press("Escape");
  await page.keyboard.press("Escape");
  await send(page, "POST /users/@me/relationships/", () => openMenu(page, author, "Add Friend"));

  await page.keyboard.press("Control+i");
  await dialog(page, "Inbox").getByRole("tab", { name: "Mentions" }).click();
  await send(page, "DELETE /mentions/", () => button(page, "Remove mention").click());
  await page.keyboard.press("Escape");

  await openMenu(page, page.getByRole("link", { name: "general channel" }), "Edit Channel");
  await send(page, "GET /invites", () => page.getByRole("tab", { name: "Invite Links" }).click());
  await page.keyboard.press("Escape");
  await send(page, "GET /rtc-regions", () =>
    openMenu(page, page.getByRole("link", { name: "Bridge channel" }), "Edit Channel"),
  );
  await page.keyboard.press("Escape");

  await button(page, "GIFs").click();
  const gifs = page.getByRole("dialog", { name: /picker$/i });
  await send(page, "GET /tenor/search", () => gifs.getByRole("textbox").fill("wave"));
  await gifs.getByRole("button", { name: "Add to Saved Media" }).first().click();
  await gifs.getByRole("button", { name: "Remove from Saved Media" }).waitFor();
  await page.keyboard.press("Control+m");
  await button(page, "Delete Saved Media").click();
  await send(page, "DELETE /memes/", () => confirm(page, "Delete Saved Media"));
  await page.keyboard.press("Escape");

  const dm = await callApi(page, ada, "POST", "/users/@me/channels", { recipient_id: cleo.user_id });
  await callApi(page, ada, "POST", "/users/@me/channels", { recipients: [] });
  await page.goto(`/channels/@me/${dm.id}`);
  const row = page.locator(`aside a[href$="${dm.id}"]`);
  await send(page, "PUT /pin", () => openMenu(page, row, "Pin DM"));
  await send(page, "DELETE /pin", () => openMenu(page, row, "Unpin DM"));
  await openMenu(page, row, "Change Friend Nickname");
  await page.getByRole("textbox", { name: "Nickname" }).fill("Skipper");
  await send(page, "PATCH /relationships/", () => page.keyboard.press("Enter"));

  await page.getByRole("complementary").getByRole("link", { name: /Group/ }).click();
  await button(page, "Add Friends to Group").first().click();
  await page.locator('[role="dialog"] [aria-pressed="false"]').first().click();
  await send(page, "PUT /recipients/", () => button(page, "Add").click());

  await openAs(page, cleo, `/channels/${guild_id}`);
  await openMenu(page, railLink(page, guild_id), "Report Community");
  await page.getByRole("radio").first().click();
  await send(page, "POST /reports/guild", () => button(page, "Submit Report").click());
  await send(page, "GET /guilds/discovery", () => page.goto("/discover"));
  await callApi(page, ada, "POST", `/channels/${dm.id}/messages`, { content: "ahoy" });
  const phone = await browser.newPage({ viewport: { width: 390, height: 844 } });
  await send(phone, "POST /preload-messages", () => openAs(phone, cleo, "/channels/@me"));
  await phone.close();
});

test("the buttons for the user's own account send requests that succeed", async ({ page }) => {
  test.slow();
  const [ada, ben] = (await openWorld(page)).accounts;
  await page.addInitScript(() =>
    localStorage.setItem("FeatureFlagOverridesStore", '{"overrides":{"expression_packs":true}}'),
  );
  await openAs(page, ada, "/channels/@me");
  await button(page, "User Settings").click();
  const tab = (name: string) => page.getByRole("tab", { name, exact: true }).click();

  await button(page, "Change NembraTag").click();
  await page.getByRole("textbox", { name: "Username" }).fill(`ada_${ada.user_id.slice(-9)}`);
  await send(page, "GET /check-tag", () => page.keyboard.press("Enter"));
  await expect(page.getByText("NembraTag updated")).toBeVisible();
  for (const { user_id } of [ada, ben])
    await page.request.post("/api/test/user", { data: { user_id, premium_type: 2 } });
  const pack = await callApi(page, ben, "POST", "/packs/emoji", { name: "Winds" });
  const invite = await callApi(page, ben, "POST", `/packs/${pack.id}/invites`, {});
  await callApi(page, ada, "POST", `/invites/${invite.code}`);

  await tab("Early Access");
  await send(page, "POST /beta-codes", () => button(page, "Create Code").first().click());
  await send(page, "DELETE /beta-codes/", () => button(page, "Revoke").click());

  await tab("Expression Packs");
  await button(page, "Remove").click();
  await send(page, "DELETE /install", () => confirm(page, "Remove pack"));
  for (const kind of ["Emoji", "Sticker"]) {
    await button(page, `Create ${kind} Pack`).click();
    await page.getByLabel("Pack name").fill("Shells");
    await send(page, `POST /packs/${kind.toLowerCase()}`, () => button(page, "Create").click());
    await expect(page.getByLabel("Pack name")).toHaveCount(0);
  }
  await button(page, "Edit").first().click();
  await page.getByLabel("Pack name").fill("Seashells");
  await send(page, "PATCH /packs/", () => button(page, "Save").click());
  await expect(page.getByLabel("Pack name")).toHaveCount(0);
  await button(page, "Invite").first().click();
  await send(page, "POST /invites", () => button(page, "Generate Invite").click());
  await button(page, "Close").last().click();
  await button(page, "Remove").first().click();
  await send(page, "DELETE /packs/", () => confirm(page, "Delete pack"));

  await tab("Nembra Orvanite");
  for (const club of ["Lumenary", "Operators"]) {
    await button(page, "Join Community").click();
    await send(page, "POST /rejoin", () => menuItem(page, `Join ${club} Community`).click());
    await expect(page.getByText(`You have joined the ${club} community`)).toBeVisible();
    await expect(page.getByRole("menu")).toHaveCount(0);
  }

  await tab("Look & Feel");
  await page.getByRole("button", { name: "Custom theme tokens" }).click();
  await page.getByLabel("Custom CSS overrides").fill(":root { --font-sans: serif; }");
  await send(page, "POST /themes", () => button(page, "Share this theme").click());
  await page.keyboard.press("Escape");

  await tab("Applications");
  await button(page, "Create Application").click();
  await page.getByLabel("Application Name").fill("Tides");
  await button(page, "Create").click();
  await page.getByLabel("Redirect URIs").first().fill("https://tides.example/back");
  await send(page, "PATCH /applications/", () => button(page, "Save Changes").click());
  await button(page, "Regenerate").first().click();
  await confirm(page, "Regenerate client secret?");
  await page.getByLabel("Password", { exact: true }).fill(ada.password);
  await send(page, "POST /client-secret/reset", () => page.keyboard.press("Enter"));
  await button(page, "Regenerate").last().click();
  await send(page, "POST /bot/reset-token", () => confirm(page, "Regenerate bot token?"));
  await button(page, "Delete Application").click();
  await send(page, "DELETE /applications/", () => confirm(page, "Delete Application"));

  await page.getByRole("textbox", { name: "Search settings" }).fill("gdpr");
  await button(page, "Request Data Export").click();
  await send(page, "POST /harvest", () => button(page, "Request Export").click());
});
