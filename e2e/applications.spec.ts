import { expect, type Page, test } from "@playwright/test";
import sharp from "sharp";
import { callApi, openAs, openWorld } from "./world.ts";

const button = (page: Page, name: string) => page.getByRole("button", { name, exact: true });

async function openSettingsTab(page: Page, name: string) {
  await button(page, "User Settings").click();
  await page.getByRole("dialog").getByText(name, { exact: true }).click();
}

test("an application is created, its bot invited with consent, and its access revoked", async ({ page }) => {
  const {
    accounts: [ada],
    guild_id,
    channel_id,
  } = await openWorld(page);
  await openAs(page, ada, "/channels/@me");
  await openSettingsTab(page, "Applications");
  await button(page, "Create Application").click();
  await page.getByLabel("Application Name").fill("Tides");
  await button(page, "Create").click();
  await expect(page.getByLabel("Client secret")).not.toHaveValue("");
  const secret = await page.getByLabel("Client secret").inputValue();

  await page.getByLabel("Bot Username").fill("tide_bot");
  const chooser = page.waitForEvent("filechooser");
  await button(page, "Change Avatar").click();
  const picture = sharp({ create: { width: 256, height: 256, channels: 3, background: "teal" } });
  await (await chooser).setFiles({ name: "bot.png", mimeType: "image/png", buffer: await picture.png().toBuffer() });
  await page.getByRole("button", { name: /^Skip/ }).click();
  await button(page, "Save Changes").click();
  await expect(page.getByText("Application updated successfully")).toBeVisible();
  await expect(page.getByLabel("Client secret")).toHaveValue(secret);
  await expect(page.getByRole("img", { name: "Bot avatar" }).locator("img")).toHaveAttribute(
    "src",
    /avatars\/\d+\/\w+/,
  );

  const builder = page.locator("#builder");
  for (const name of ["bot", "Administrator", "Kick Members"]) await builder.getByText(name, { exact: true }).click();
  const url = await page.getByRole("textbox", { name: "Authorize URL" }).inputValue();
  await button(page, "Back to Applications").click();
  await page.getByRole("button", { name: /^Tides/ }).click();
  await expect(page.getByLabel("Client secret")).toHaveValue("");

  await page.goto(url);
  await page.getByRole("link", { name: "Switch account" }).click();
  await page.getByRole("listitem").getByRole("button").first().click();
  await button(page, "Next").click();
  await page.getByText("Administrator", { exact: true }).click();
  const consent = page.waitForRequest("**/oauth2/authorize/consent");
  await button(page, "Authorize").click();
  await expect(page.getByRole("heading", { name: "Bot added" })).toBeVisible();
  expect((await consent).postDataJSON()).toMatchObject({ guild_id, permissions: "2" });

  await page.goto(`/channels/${guild_id}/${channel_id}`);
  await expect(page.getByText("tide_bot").first()).toBeVisible();
  await openSettingsTab(page, "Authorized Apps");
  await page.getByRole("button", { name: /^Tides/ }).click();
  await button(page, "Deauthorize").click();
  await page
    .getByRole("dialog", { name: "Deauthorize Application" })
    .getByRole("button", { name: "Deauthorize" })
    .click();
  await expect(page.getByText("No Authorized Applications")).toBeVisible();
});

test("clicks right after the window got the focus neither authorise an application nor copy a login code", async ({
  page,
}) => {
  const [ada, ben] = (await openWorld(page)).accounts;
  const { id } = await callApi(page, ben, "POST", "/oauth2/applications", { name: "Game" });
  await page.context().grantPermissions(["clipboard-write"]);
  await page.clock.install();
  /** Clicks as if another site's window had just closed above this one. The first clicks must have no effect. */
  async function clickOn(name: string) {
    await button(page, name).waitFor();
    await page.clock.pauseAt(await page.evaluate(() => Date.now() + 1000));
    await page.evaluate(() => window.dispatchEvent(new Event("focus")));
    for (let click = 0; click < 5; click++) {
      await button(page, name).dispatchEvent("click");
      await page.clock.runFor(600);
    }
    await expect(button(page, name)).toBeDisabled();
    await page.clock.resume();
    await button(page, name).click();
  }
  await openAs(page, ada, `/oauth2/authorize?client_id=${id}&scope=bot&permissions=8`);
  await clickOn("Next");
  await clickOn("Authorize");
  await expect(page.getByRole("heading", { name: "Bot added" })).toBeVisible();

  await page.goto("/login?desktop_handoff=1");
  await page.getByRole("listitem").getByRole("button").click();
  await clickOn("Copy code");
  await expect(button(page, "Copied")).toBeVisible();
});

test("an animated avatar is cropped, and stays animated", async ({ page }) => {
  const [ada] = (await openWorld(page)).accounts;
  await callApi(page, ada, "POST", "/oauth2/applications", { name: "Tides" });
  await openAs(page, ada, "/channels/@me");
  await openSettingsTab(page, "Applications");
  await page.getByRole("button", { name: /^Tides/ }).click();
  const frames = ["teal", "coral"].map((background) =>
    sharp({ create: { width: 64, height: 48, channels: 3, background } })
      .png()
      .toBuffer(),
  );
  const gif = sharp(await Promise.all(frames), { join: { animated: true } }).gif();
  const chooser = page.waitForEvent("filechooser");
  await button(page, "Change Avatar").click();
  await (await chooser).setFiles({ name: "bot.gif", mimeType: "image/gif", buffer: await gif.toBuffer() });
  await button(page, "Save Avatar").click();
  const avatar = page.getByRole("img", { name: "Bot avatar" }).locator('img[src^="data:image/gif"]');
  const [, cropped = ""] = (await avatar.getAttribute("src"))!.split(",");
  const picture = await sharp(Buffer.from(cropped, "base64"), { animated: true }).metadata();
  expect(picture).toMatchObject({ pages: 2, width: 48, pageHeight: 48 });
});
