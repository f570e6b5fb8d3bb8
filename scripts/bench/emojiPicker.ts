import type { Page } from "@playwright/test";
import { findLongestTask, openClient, trace } from "./client.ts";
import type { Measure } from "./Measure.ts";

const SIZE = { emojiGuilds: { count: 100, emojis: 100 } };

const getList = (page: Page) => page.getByRole("grid", { name: "Emojis" });
const nextFrame = (page: Page) => page.evaluate(() => new Promise(requestAnimationFrame));

/** Scrolls to the end, a viewport each frame, and throws if a frame would show a gap between the rows. */
const scrollThrough = (page: Page) =>
  getList(page).evaluate(async (list) => {
    const scroller = list.parentElement!.parentElement!;
    while (scroller.scrollTop + scroller.clientHeight < scroller.scrollHeight - 1) {
      scroller.scrollTop += scroller.clientHeight;
      await new Promise(requestAnimationFrame);
      const view = scroller.getBoundingClientRect();
      const rows = [...list.querySelectorAll(":scope > [role=presentation]")].map((row) => row.getBoundingClientRect());
      if (!rows.some(({ top }) => top <= view.top + 1) || !rows.some(({ bottom }) => bottom >= view.bottom - 1))
        throw new Error(`Blank rows at ${scroller.scrollTop}`);
      await new Promise((resolve) => setTimeout(resolve));
    }
  });

function measure(what: string, isOpenBefore: boolean, act: (page: Page) => Promise<void>): Measure {
  return {
    name: `the longest task while the picker ${what}, with 100 communities of 100 emoji`,
    baseline: "50 ms",
    goal: 1,
    run: async () => {
      const { browser, page, open, close, userId } = await openClient(10, SIZE);
      try {
        // Only a premium account finds the emoji of other communities.
        await page.request.post("/api/test/user", { data: { user_id: userId, premium_type: 1 } });
        await open();
        await page.getByRole("button", { name: "Emojis" }).hover();
        if (isOpenBefore) await openPicker(page);
        return { measured: findLongestTask(await trace(browser, page, ["toplevel"], () => act(page))), baseline: 50 };
      } finally {
        await close();
      }
    },
  };
}

async function openPicker(page: Page) {
  await page.mouse.down();
  await page.mouse.up();
  await page.locator("[role=gridcell]").first().waitFor();
  await nextFrame(page);
}

export const measures: Measure[] = [
  measure("opens", false, openPicker),
  measure("is searched", true, async (page) => {
    for (const key of ["a", "d", "a", "Backspace", "Backspace", "Backspace", "_", "e"]) {
      await page.keyboard.press(key);
      await nextFrame(page);
    }
  }),
  measure("is scrolled to its end", true, scrollThrough),
];
