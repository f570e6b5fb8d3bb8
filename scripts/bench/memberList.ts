import { findLongestTask, openClient, trace } from "./client.ts";
import { getMedian, type Measure } from "./Measure.ts";

const MEMBERS = 100_000;
const STEPS = 400;
/** A garbage collection can double the longest task, so the median of several windows is taken. */
const WINDOWS = 3;
const LIST = 'aside[aria-label="Members"]';

/** Drags the list from top to bottom, then jumps to the middle. */
async function scrollMembers() {
  const { browser, page, open, close } = await openClient(1, { members: MEMBERS, online: MEMBERS });
  try {
    await open();
    const member = page.locator("[data-member]").first();
    await member.waitFor();
    await page.waitForLoadState("networkidle");
    const scroller = page.locator(`${LIST} > div`);
    let mostRows = 0;
    const events = await trace(browser, page, ["toplevel"], async () => {
      const fractions = Array.from({ length: STEPS }, (_, step) => (step + 1) / STEPS);
      for (const path of [fractions, [0.5]]) {
        const rows = await scroller.evaluate(async (node, path) => {
          let most = 0;
          for (const fraction of path) {
            node.scrollTop = fraction * node.scrollHeight;
            await new Promise(requestAnimationFrame);
            most = Math.max(most, node.querySelectorAll('[role="presentation"]').length);
          }
          return most;
        }, path);
        mostRows = Math.max(mostRows, rows);
        await member.waitFor({ timeout: 120_000 });
      }
    });
    return { longestTask: findLongestTask(events), mostRows };
  } finally {
    await close();
  }
}

async function scrollWindows() {
  const windows: Awaited<ReturnType<typeof scrollMembers>>[] = [];
  while (windows.length < WINDOWS) windows.push(await scrollMembers());
  return {
    longestTask: getMedian(windows.map(({ longestTask }) => longestTask)),
    mostRows: Math.max(...windows.map(({ mostRows }) => mostRows)),
  };
}

let scrolled: ReturnType<typeof scrollWindows> | undefined;
const scrollOnce = () => (scrolled ??= scrollWindows());

export const measures: Measure[] = [
  {
    name: "the longest task while 100,000 members are scrolled from top to bottom, and to the middle",
    baseline: "50 ms",
    goal: 1,
    run: async () => ({ measured: (await scrollOnce()).longestTask, baseline: 50 }),
  },
  {
    name: "the most rows in the page meanwhile",
    baseline: "100 rows",
    goal: 1,
    run: async () => ({ measured: (await scrollOnce()).mostRows, baseline: 100 }),
  },
];
