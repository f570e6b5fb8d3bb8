import type { Page } from "@playwright/test";
import { addMarks, getMedianTime, getMessageList, openClient, trace } from "./client.ts";
import { getMedian, type Measure, type Result } from "./Measure.ts";

const MESSAGES = 80;
const ROUNDS = 21;
/** Figures differ between windows by up to a tenth, as the engine optimizes differently, so the median is taken. */
const WINDOWS = 5;
/** Time for everything that a page still does after a frame, in milliseconds. */
const PAUSE = 200;

async function openChannel(page: Page, name: string): Promise<void> {
  await page.getByRole("link", { name }).evaluate((link: HTMLElement) => {
    // A real press focuses the link before the click.
    link.focus();
    return window.drawn("measured", () => link.click());
  });
  await page.waitForTimeout(PAUSE);
}

/** Scrolls up until the whole conversation is drawn, and back down. */
async function loadHistory(page: Page): Promise<void> {
  const list = getMessageList(page);
  while ((await list.locator("[data-message-id]").count()) < MESSAGES) {
    await list.evaluate((scroller) => scroller.scrollTo(0, 0));
    await page.waitForTimeout(PAUSE);
  }
  await list.evaluate((scroller) => scroller.scrollTo(0, scroller.scrollHeight));
  await page.waitForTimeout(PAUSE);
}

/** The baseline: replaces the rows with the same rows, as one piece of HTML. */
async function setRows(page: Page): Promise<void> {
  await getMessageList(page).evaluate(async (scroller) => {
    const list = scroller.querySelector("[data-item]")!.parentElement!;
    const copy = list.cloneNode(true) as HTMLElement;
    const html = list.innerHTML;
    list.replaceWith(copy);
    await new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve)));
    await window.drawn("baseline", () => {
      copy.innerHTML = html;
      scroller.scrollTop = scroller.scrollHeight;
    });
    copy.replaceWith(list);
  });
  await page.waitForTimeout(PAUSE);
}

/** A client whose channels "general" and "clips" are full of pictures, GIFs, videos, files and embeds. */
async function openMediaClient(): ReturnType<typeof openClient> {
  const client = await openClient(0);
  const { request } = client.page;
  const headers = { authorization: client.token };
  const other = await request.post(`/api/v1/guilds/${client.guildId}/channels`, {
    headers,
    data: { name: "clips", type: 0 },
  });
  for (const channel_id of [client.channelId, (await other.json()).id]) {
    await request.post("/api/test/media", { data: { channel_id, count: MESSAGES } });
  }
  return client;
}

async function measureSwitch(openWindow: () => ReturnType<typeof openClient>, other: string): Promise<Result> {
  const windows: Result[] = [];
  while (windows.length < WINDOWS) windows.push(await measureWindow(await openWindow(), other));
  const middleOf = (side: keyof Result) => getMedian(windows.map((taken) => taken[side]));
  return { measured: middleOf("measured"), baseline: middleOf("baseline") };
}

async function measureWindow({ browser, page, open, close }: Awaited<ReturnType<typeof openClient>>, other: string) {
  try {
    await page.addInitScript(addMarks);
    await open();
    for (const name of [other, "general"]) {
      await openChannel(page, name);
      await loadHistory(page);
    }
    const events = await trace(browser, page, ["blink.user_timing"], async () => {
      for (let round = 0; round < ROUNDS; round++) {
        await openChannel(page, round % 2 ? "general" : other);
        // A channel opens with only its latest messages, but the switch and the baseline must both replace all rows.
        await loadHistory(page);
        await setRows(page);
      }
    });
    return { measured: getMedianTime(events, "measured"), baseline: getMedianTime(events, "baseline") };
  } finally {
    await close();
  }
}

/** Delays all media, and adds up the layout shifts of messages until it has loaded. */
async function measureLayoutShift() {
  const { page, open, close } = await openMediaClient();
  try {
    await page.route("**/media/**", async (route) => {
      await page.waitForTimeout(3 * PAUSE);
      await route.continue();
    });
    await open();
    await getMessageList(page).locator("[data-message-id] img").last().waitFor();
    await page.waitForLoadState("networkidle");
    const measured = await page.evaluate(() => {
      const observer = new PerformanceObserver(() => {});
      observer.observe({ type: "layout-shift", buffered: true });
      const shifts = observer.takeRecords() as unknown as { value: number; sources: { node: Node | null }[] }[];
      const isInList = ({ node }: { node: Node | null }) => node?.parentElement?.closest("[aria-label=Messages]");
      return shifts.filter(({ sources }) => sources.some(isInList)).reduce((sum, { value }) => sum + value, 0);
    });
    return { measured, baseline: 1 };
  } finally {
    await page.unrouteAll({ behavior: "ignoreErrors" });
    await close();
  }
}

export const measures: Measure[] = [
  {
    name: `from a click on a channel in memory to the painted frame, ${MESSAGES} messages`,
    baseline: "the same rows set with innerHTML",
    goal: 0.65,
    run: () => measureSwitch(() => openClient(MESSAGES), "channel-1"),
  },
  {
    name: "the same with media in every message",
    baseline: "the same rows set with innerHTML",
    goal: 0.65,
    run: () => measureSwitch(openMediaClient, "clips"),
  },
  {
    name: "layout shift while a channel's media loads",
    baseline: "the whole window moving",
    goal: 0,
    run: measureLayoutShift,
  },
];
