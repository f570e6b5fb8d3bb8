import type { Page } from "@playwright/test";
import { findLongestTask, openClient, trace } from "./client.ts";
import type { Measure } from "./Measure.ts";

const ROLES = 250;
const MEMBERS = 100_000;

// Selectors by role would walk the whole page, inside the measured tasks.
const getRows = (page: Page) => page.locator('aside [role="group"] button');
const getSwitches = (page: Page) => page.locator('#role-permissions [role="switch"]');

async function openRoles(page: Page) {
  await page.locator('[role="tab"]').nth(1).click();
  await getSwitches(page).last().waitFor();
}

async function editRoles(page: Page) {
  for (const index of [2, 3, 4]) {
    await getRows(page).nth(index).click();
    await getSwitches(page).nth(index).click();
  }
  await page.locator("#role-permissions input[placeholder]").pressSequentially("manage", { delay: 40 });
  await getRows(page).nth(1).hover();
  await page.mouse.down();
  await page.mouse.move(120, 700, { steps: 30 });
  await page.mouse.up();
  await page.mouse.wheel(0, 4000);
  await getRows(page).filter({ hasText: "Role 120" }).waitFor({ state: "attached" });
}

async function browseMembers(page: Page) {
  const rows = page.locator('[role="tabpanel"] [aria-label="More options"]');
  await page.locator('[role="tab"]', { hasText: "Members" }).click();
  await rows.nth(5).hover();
  // Far enough to load further pages.
  for (let step = 0; step < 30; step++) await page.mouse.wheel(0, 600);
  await page.locator('[role="tabpanel"] input').pressSequentially("no such name", { delay: 40 });
  await page.locator('[role="tabpanel"] p[role="status"]').waitFor();
}

const measure = (doing: string, prepare: typeof openRoles | null, act: typeof openRoles): Measure => ({
  name: `the longest task while ${doing}, with ${ROLES} roles and ${MEMBERS} members`,
  baseline: "50 ms",
  goal: 1,
  run: async () => {
    const { browser, page, open, close, guildId } = await openClient(1, { roles: ROLES - 3, members: MEMBERS });
    try {
      await open();
      await page.locator(`nav a[href^="/channels/${guildId}"]`).first().click({ button: "right" });
      await page.getByRole("menuitem", { name: "Community Settings" }).click();
      await page.locator("#branding").waitFor();
      await prepare?.(page);
      return { measured: findLongestTask(await trace(browser, page, ["toplevel"], () => act(page))), baseline: 50 };
    } finally {
      await close();
    }
  },
});

export const measures: Measure[] = [
  measure("the roles tab opens", null, openRoles),
  measure("permissions are flipped and searched, and roles dragged and scrolled", openRoles, editRoles),
  measure("the members tab opens, is scrolled and searched", null, browseMembers),
];
