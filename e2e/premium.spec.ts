import { expect, type Locator, type Page, test } from "@playwright/test";
import { openAs, openWorld } from "./world.ts";

async function openPlans(page: Page) {
  const { accounts } = await openWorld(page);
  await openAs(page, accounts[0], "/channels/@me");
  await page.getByRole("button", { name: "User Settings" }).click();
  await page.getByRole("tab", { name: "Nembra Orvanite" }).click();
  await page.getByText(/^\d+ remaining$/).waitFor();
}

async function pay(page: Page, button: Locator) {
  const opened = page.context().waitForEvent("page");
  await button.click();
  const shop = await opened;
  await shop.getByRole("button", { name: "Pay" }).click();
  await expect(shop.getByRole("heading", { name: "Payment Successful" })).toBeVisible();
  await shop.close();
}

/** Makes the browser treat every click as too long ago for a new tab. */
const blockNewTabs = (page: Page) =>
  page.addInitScript(() => Object.defineProperty(navigator, "userActivation", { value: { isActive: false } }));

/** Safari blocks new tabs after every request, although `userActivation` says otherwise. */
const pretendSafari = (page: Page) =>
  page.addInitScript(() => Object.defineProperty(navigator, "vendor", { value: "Apple Computer, Inc." }));

test("a bought gift is announced, listed and redeemed", async ({ page }) => {
  await blockNewTabs(page);
  await openPlans(page);
  await page.getByRole("tab", { name: "As a Gift" }).click();
  await page.getByRole("button", { name: "1 Month Gift" }).click();
  await pay(page, page.getByRole("button", { name: "OK" }));
  await page.getByRole("tabpanel").getByRole("button", { name: "View Gift Inventory" }).click();
  await page.getByRole("button", { name: /^1 Month of Orvanite/ }).click();
  await page.getByRole("button", { name: "Redeem for Yourself" }).click();
  await page
    .getByRole("dialog", { name: "Redeem for Yourself" })
    .getByRole("button", { name: "Redeem", exact: true })
    .click();
  await expect(page.getByText(/^Redeemed by/)).toBeVisible();
  await page.getByRole("tab", { name: "Nembra Orvanite" }).click();
  await expect(page.getByRole("button", { name: "Redeem Gift Code" })).toBeVisible();
  await expect(page.getByRole("button", { name: "View Gift Inventory" })).toHaveCount(0);
});

test("a double click makes one checkout, a blocked payment page is offered by a button, and the plan can be cancelled", async ({
  page,
}) => {
  await pretendSafari(page);
  await openPlans(page);
  let checkouts = 0;
  page.on("request", (request) => request.url().includes("/checkout/") && checkouts++);
  await page.getByRole("button", { name: "Yearly: Upgrade Now" }).evaluate((button: HTMLElement) => {
    button.click();
    button.click();
  });
  await pay(page, page.getByRole("dialog", { name: "Complete Payment" }).getByRole("button", { name: "OK" }));
  expect(checkouts).toBe(1);

  await page.getByRole("tabpanel").getByRole("button", { name: "Cancel", exact: true }).click();
  await expect(page.getByText("Canceling")).toBeVisible();
  await page.getByRole("button", { name: "Reactivate" }).click();
  await expect(page.getByText(/^Renews on/)).toBeVisible();
  await page.getByRole("button", { name: "View Purchase History" }).click();
  await page.getByRole("dialog", { name: "Complete Payment" }).getByRole("button", { name: "Cancel" }).click();
  await page.getByRole("tab", { name: "Profile" }).click();
  await expect(page.getByLabel("About Me")).toHaveAttribute("maxlength", "320");
});

test("a self-hosted instance sells nothing, and gives all users the higher limits", async ({ page }) => {
  await page.route("**/api/instance", async (route) => {
    const instance = await (await route.fetch()).json();
    await route.fulfill({ json: { ...instance, features: { ...instance.features, self_hosted: true } } });
  });
  const { accounts } = await openWorld(page);
  await openAs(page, accounts[0], "/channels/@me");
  await page.getByRole("button", { name: "User Settings" }).click();
  await expect(page.getByLabel("About Me")).toHaveAttribute("maxlength", "320");
  await expect(page.getByRole("dialog")).not.toContainText(/Orvanite|Gifts/);
});
