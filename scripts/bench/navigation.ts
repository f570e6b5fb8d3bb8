import type { Page } from "@playwright/test";
import { addMarks, findLongestTask, getMedianTime, openClient, trace } from "./client.ts";
import type { Measure } from "./Measure.ts";

const GUILDS = 200;
const CHANNELS = 500;
const ROUNDS = 11;
const ROWS = "aside [data-row-name]";

const waitForAllRows = (page: Page) => page.locator(ROWS).nth(CHANNELS).waitFor({ state: "attached" });

/** Opens a client with `GUILDS` guilds, in one that has `CHANNELS` channels. */
async function openLarge() {
  const client = await openClient(0, { channels: CHANNELS, guilds: GUILDS - 1 });
  await client.page.addInitScript(addMarks);
  await client.open();
  await waitForAllRows(client.page);
  return client;
}

async function withLarge(run: (client: Awaited<ReturnType<typeof openLarge>>) => ReturnType<Measure["run"]>) {
  const client = await openLarge();
  try {
    return await run(client);
  } finally {
    await client.close();
  }
}

export const measures: Measure[] = [
  {
    name: `from a click on a community of ${CHANNELS} channels to the painted frame, among ${GUILDS}`,
    baseline: "the same rows set with innerHTML",
    goal: 1,
    run: () =>
      withLarge(async ({ browser, page, guildId }) => {
        const events = await trace(browser, page, ["blink.user_timing"], async () => {
          for (let round = 0; round < ROUNDS; round++) {
            await page.locator(`nav [data-row-id]:not([data-row-id="${guildId}"]) a`).last().click();
            await page.locator(ROWS).nth(CHANNELS).waitFor({ state: "detached" });
            await page
              .locator(`nav [data-row-id="${guildId}"] a`)
              .evaluate((link: HTMLElement) => window.drawn("measured", () => link.click()));
            await waitForAllRows(page);
            await page
              .locator(ROWS)
              .first()
              .evaluate(async (first) => {
                const list = first.parentElement!;
                const [copy, html] = [list.cloneNode() as HTMLElement, list.innerHTML];
                list.replaceWith(copy);
                await new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve)));
                await window.drawn("baseline", () => {
                  copy.innerHTML = html;
                });
                copy.replaceWith(list);
              });
          }
        });
        return { measured: getMedianTime(events, "measured"), baseline: getMedianTime(events, "baseline") };
      }),
  },
  {
    name: `channel rows changed by a new message among ${CHANNELS}`,
    baseline: "one row",
    goal: 1,
    run: () =>
      withLarge(async ({ page, otherToken }) => {
        const row = page.locator('[data-row-name="channel-5"]');
        const changed = await page.evaluateHandle(() => {
          const rows = new Set<Element>();
          new MutationObserver((changes) => {
            for (const { target } of changes) {
              const element = target instanceof Element ? target : target.parentElement!;
              // The count on the category changes as well, but is not a row.
              if (!element.closest("button[aria-expanded]")) rows.add(element.closest("[data-row-id]") ?? element);
            }
          }).observe(document.querySelector("aside")!, {
            subtree: true,
            childList: true,
            attributes: true,
            characterData: true,
          });
          return rows;
        });
        await page.request.post(`/api/v1/channels/${await row.getAttribute("data-row-id")}/messages`, {
          headers: { authorization: otherToken },
          data: { content: "Hello" },
        });
        await row.locator("[data-scroll-severity]").waitFor();
        return { measured: await changed.evaluate((rows) => rows.size), baseline: 1 };
      }),
  },
  {
    name: `the longest task while a channel among ${CHANNELS} and a community among ${GUILDS} are dragged`,
    baseline: "50 ms",
    goal: 1,
    run: () =>
      withLarge(async ({ browser, page }) => {
        const events = await trace(browser, page, ["toplevel"], async () => {
          for (const [index, x] of [160, 36].entries()) {
            await page.mouse.move(x, 300);
            await page.locator("[data-sortable]").nth(index).waitFor();
            await page
              .locator(`${index ? "nav [data-row-name]" : ROWS}`)
              .nth(4)
              .hover();
            await page.mouse.down();
            await page.mouse.move(x, 700, { steps: 40 });
            await page.locator("[data-drop]").waitFor();
            const saved = page.waitForResponse((response) => response.request().method() === "PATCH");
            await page.mouse.up();
            await saved;
          }
        });
        return { measured: findLongestTask(events), baseline: 50 };
      }),
  },
];
