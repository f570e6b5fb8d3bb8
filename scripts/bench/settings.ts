import type { Locator, Page } from "@playwright/test";
import { findLongestTask, openClient, trace } from "./client.ts";
import type { Measure } from "./Measure.ts";

type Step = (page: Page) => Promise<unknown>;

async function drag(page: Page, target: Locator) {
  await target.hover();
  const { x, y } = (await target.boundingBox())!;
  await page.mouse.down();
  await page.mouse.move(x + 10, y + 5, { steps: 30 });
  await page.mouse.up();
}

const openTab = (page: Page, name: string) => page.locator('[role="tab"]', { hasText: name }).click();

const measure = (doing: string, prepare: Step, act: Step): Measure => ({
  name: `the longest task in the settings while ${doing}`,
  baseline: "50 ms",
  goal: 1,
  run: async () => {
    const { browser, page, open, close } = await openClient(1);
    try {
      await open();
      await page.locator('button[aria-label="User Settings"]').click();
      await prepare(page);
      return {
        measured: findLongestTask(await trace(browser, page, ["toplevel"], async () => void (await act(page)))),
        baseline: 50,
      };
    } finally {
      await close();
    }
  },
});

const getBio = (page: Page) => page.locator('textarea[name="bio"]');
const getColorArea = (page: Page) => page.locator('[aria-label="Saturation and brightness"]');
const getSaturation = (page: Page) => page.locator('[aria-label="Saturation"]');

export const measures: Measure[] = [
  measure(
    "a bio is typed",
    (page) => getBio(page).click(),
    (page) => page.keyboard.type("Up with the **birds**, down with the sun", { delay: 30 }),
  ),
  measure(
    "a theme colour is dragged and applied",
    async (page) => {
      await openTab(page, "Look & Feel");
      await page.locator("#custom-theme-tokens > button").click();
      await page.locator('[aria-label="Open color picker"]').first().click();
      await getColorArea(page).hover();
    },
    async (page) => {
      await drag(page, getColorArea(page));
      await page.locator("textarea", { hasText: "--background-primary" }).waitFor();
    },
  ),
  measure(
    "the saturation is dragged",
    async (page) => {
      await openTab(page, "Accessibility");
      await getSaturation(page).hover();
    },
    (page) => drag(page, getSaturation(page)),
  ),
];
