import { expect, type Page, test } from "@playwright/test";
import sharp from "sharp";
import { openAs, openWorld } from "./people.ts";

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
