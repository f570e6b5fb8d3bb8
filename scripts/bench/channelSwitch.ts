import { execSync } from "node:child_process";
import { resolve } from "node:path";
import { chromium, type Page } from "@playwright/test";
import { build, preview } from "vite";
import { type Measure, takeMiddle } from "./Measure.ts";

const MESSAGES = 80;
const ROUNDS = 21;
/** For everything that a page does after a frame, in milliseconds. */
const PAUSE = 200;

const executablePath =
  process.env.CHROMIUM ?? execSync("command -v chromium || command -v google-chrome", { encoding: "utf8" }).trim();

/** A page of the built client, signed in to a community with two channels full of talk. */
async function openClient() {
  process.env.PLATFORM_TEST = "1";
  const outDir = resolve("node_modules/.cache/bench/client");
  await build({ logLevel: "warn", build: { outDir, emptyOutDir: true } });
  const server = await preview({ build: { outDir }, preview: { port: 0, strictPort: false } });
  const origin = server.resolvedUrls!.local[0]!;
  const browser = await chromium.launch({ executablePath });
  const page = await browser.newPage({ baseURL: origin, viewport: { width: 1440, height: 900 } });
  const { accounts, guild_id, channel_id } = await (await page.request.post("/api/test/world", { data: {} })).json();
  await page.request.post("/api/test/fill", { data: { guild_id, channels: 2, messages: MESSAGES } });
  await page.addInitScript(addMarks);
  await page.addInitScript(({ token, user_id }) => {
    localStorage.setItem("token", token);
    localStorage.setItem("userId", user_id);
  }, accounts[0]);
  await page.goto(`/channels/${guild_id}/${channel_id}`);
  const close = async () => {
    await browser.close();
    await server.close();
  };
  return { browser, page, close };
}

declare global {
  interface Window {
    drawn: (name: string, task: () => void) => Promise<void>;
  }
}

/** Marks the time from the start of a task to the frame that shows its work. */
function addMarks(): void {
  window.drawn = (name, task) =>
    new Promise((resolve) => {
      performance.mark(`${name}-start`);
      task();
      requestAnimationFrame(() => {
        const { port1, port2 } = new MessageChannel();
        port1.onmessage = () => {
          performance.mark(`${name}-end`);
          resolve();
        };
        port2.postMessage(0);
      });
    });
}

async function openChannel(page: Page, name: string): Promise<void> {
  await page.getByRole("link", { name }).evaluate((link: HTMLElement) => {
    // As a press does, before the click.
    link.focus();
    return window.drawn("measured", () => link.click());
  });
  await page.waitForTimeout(PAUSE);
}

/** Scrolls up until the whole conversation is in memory, and back down. */
async function loadHistory(page: Page): Promise<void> {
  const list = page.getByRole("region", { name: "Messages" });
  while ((await list.locator("[data-message-id]").count()) < MESSAGES) {
    await list.evaluate((scroller) => scroller.scrollTo(0, 0));
    await page.waitForTimeout(PAUSE);
  }
  await list.evaluate((scroller) => scroller.scrollTo(0, scroller.scrollHeight));
  await page.waitForTimeout(PAUSE);
}

/** Puts the same rows in the place of others, as one piece of HTML. */
async function setRows(page: Page): Promise<void> {
  await page.getByRole("region", { name: "Messages" }).evaluate(async (scroller) => {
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

interface TraceEvent {
  name: string;
  /** What the thread has worked so far, in microseconds: it stands still while other programs have the processor. */
  tts: number;
}

/** The work between the marks of a name, the middle of all, in milliseconds. */
function takeWork(events: readonly TraceEvent[], name: string): number {
  const timesOf = (mark: string) => events.filter((event) => event.name === `${name}-${mark}`).map(({ tts }) => tts);
  const ends = timesOf("end");
  return takeMiddle(timesOf("start").map((start, index) => ends[index]! - start)) / 1000;
}

export const measures: Measure[] = [
  {
    name: `from a click on a channel in memory to the painted frame, ${MESSAGES} messages`,
    baseline: "the same rows set with innerHTML",
    goal: 0.75,
    run: async () => {
      const { browser, page, close } = await openClient();
      try {
        for (const name of ["channel-1", "general"]) {
          await openChannel(page, name);
          await loadHistory(page);
        }
        await browser.startTracing(page, { categories: ["blink.user_timing"] });
        for (let round = 0; round < ROUNDS; round++) {
          await openChannel(page, round % 2 ? "general" : "channel-1");
          await setRows(page);
        }
        const { traceEvents } = JSON.parse((await browser.stopTracing()).toString()) as { traceEvents: TraceEvent[] };
        return { measured: takeWork(traceEvents, "measured"), baseline: takeWork(traceEvents, "baseline") };
      } finally {
        await close();
      }
    },
  },
];
