import { expect, type Page, test } from "@playwright/test";
import { callApi, openAs, openWorld, waitForLastChunk } from "./world.ts";

/** Takes the page offline. Returns a list that grows by every script and style requested from then on. */
async function cutOff(page: Page): Promise<string[]> {
  await waitForLastChunk(page);
  const files: string[] = [];
  page.on("request", (request) => {
    const { pathname } = new URL(request.url());
    if (/\.(js|css)$/.test(pathname)) files.push(pathname);
  });
  await page.context().setOffline(true);
  return files;
}

/** Opens every tab of the open settings dialog, and closes it. */
async function visitTabs(page: Page): Promise<void> {
  const tabs = page.getByRole("dialog").getByRole("tab");
  await tabs.first().waitFor();
  for (const tab of await tabs.all()) {
    const name = await tab.textContent();
    await tab.click();
    await expect(page.getByRole("dialog").getByRole("heading", { name: name! }).first()).toBeVisible();
    // The roles tab has its own sidebar.
    const back = page.getByRole("button", { name: "Back to Settings" });
    if (await back.isVisible()) await back.click();
  }
  await page.keyboard.press("Escape");
  await expect(page.getByRole("dialog")).toHaveCount(0);
}

test("soon after the start, everything that a click can open is loaded", async ({ page }) => {
  const { accounts, guild_id, channel_id } = await openWorld(page);
  const [ada, ben] = accounts;
  await callApi(page, ben, "POST", `/channels/${channel_id}/messages`, { content: "Good morning" });
  await openAs(page, ada, `/channels/${guild_id}/${channel_id}`);
  const files = await cutOff(page);
  const closing = async () => {
    await page.keyboard.press("Escape");
    await expect(page.getByRole("dialog").or(page.getByRole("menu"))).toHaveCount(0);
  };
  for (const name of ["Inbox", "Pinned Messages", "Emojis", "GIFs", "Notification Settings"]) {
    await page.getByRole("button", { name }).first().click();
    await expect(page.getByRole("dialog").or(page.getByRole("menu")).first()).toBeVisible();
    await closing();
  }
  await page.getByRole("article").click({ button: "right" });
  await page.getByRole("menuitem", { name: "Forward" }).click();
  await expect(page.getByRole("dialog")).toBeVisible();
  await closing();
  await page.keyboard.press("Control+k");
  await expect(page.getByRole("dialog")).toBeVisible();
  await closing();
  await page.getByRole("button", { name: "User Settings" }).click();
  await visitTabs(page);
  await page.getByRole("link", { name: "World" }).click({ button: "right" });
  await page.getByRole("menuitem", { name: "Community Settings" }).click();
  await visitTabs(page);
  expect(files).toEqual([]);
});

test("chunks that failed to load after the start are requested again", async ({ page }) => {
  const { accounts, guild_id, channel_id } = await openWorld(page);
  await callApi(page, accounts[1], "POST", `/channels/${channel_id}/messages`, { content: "Good morning" });
  await page.route(/\/(views|rest)-[^/]*\.js$/, (route) => route.abort());
  const isMissed = page.waitForEvent("console", (message) => message.text().includes("is asked for again"));
  await openAs(page, accounts[0], `/channels/${guild_id}/${channel_id}`);
  await isMissed;
  await page.unrouteAll();
  await page.getByRole("article").hover();
  await expect(page.getByRole("article").getByRole("button", { name: "Reply" })).toBeVisible();
});

test("on a phone, everything that a tap can open is loaded soon after the start", async ({ browser, page }) => {
  const { accounts, guild_id, channel_id } = await openWorld(page);
  const [ada, ben] = accounts;
  await callApi(page, ben, "POST", `/channels/${channel_id}/messages`, { content: "Good morning" });
  const context = await browser.newContext({ viewport: { width: 390, height: 844 }, hasTouch: true, isMobile: true });
  const phone = await context.newPage();
  await openAs(phone, ada, `/channels/${guild_id}/${channel_id}`);
  const files = await cutOff(phone);
  const sheet = phone.getByRole("dialog");
  for (const opener of [
    phone.getByRole("button", { name: "Emojis" }),
    phone.getByRole("article").getByRole("heading").getByRole("button"),
  ]) {
    await opener.tap();
    await expect(sheet).toBeVisible();
    await phone.goBack();
    await expect(sheet).toHaveCount(0);
  }
  await phone.goBack();
  await phone.getByRole("button", { name: "Notifications" }).tap();
  await expect(phone.getByRole("heading", { name: "Notifications" })).toBeVisible();
  await phone.getByRole("button", { name: "You" }).tap();
  await phone.getByRole("button", { name: "User Settings" }).tap();
  await sheet.getByRole("button", { name: "Look & Feel" }).tap();
  await expect(sheet.getByRole("heading", { name: "Theme" })).toBeVisible();
  expect(files).toEqual([]);
});
