import { existsSync } from "node:fs";
import { resolve } from "node:path";
import { type Browser, chromium, type Page } from "@playwright/test";
import { build, preview } from "vite";
import { getLaunchOptions } from "../browser.mjs";
import { compressedAssets } from "../compressedAssets.ts";
import { getMedian } from "./Measure.ts";

/** Returns a page for the built client, signed in to a guild with `messages` messages in each of two channels. */
export async function openClient(messages: number, further: object = {}) {
  process.env.PLATFORM_TEST = "1";
  const outDir = resolve("node_modules/.cache/bench/client");
  // Built once for all measures. `run.ts` empties the parent folder before each run.
  if (!existsSync(resolve(outDir, "index.html"))) await build({ logLevel: "warn", build: { outDir } });
  const server = await preview({
    plugins: [compressedAssets()],
    build: { outDir },
    preview: { port: 0, strictPort: false },
  });
  const browser = await chromium.launch(getLaunchOptions());
  const baseURL = server.resolvedUrls!.local[0]!;
  const page = await browser.newPage({
    baseURL,
    viewport: { width: 1440, height: 900 },
    // If Playwright sets a colour scheme, a reload first draws the whole old page again.
    colorScheme: null,
  });
  const { accounts, guild_id, channel_id } = await (await page.request.post("/api/test/world", { data: {} })).json();
  await page.request.post("/api/test/fill", { data: { guild_id, channels: 2, messages, ...further } });
  await page.addInitScript(({ token, user_id }) => {
    localStorage.setItem("token", token);
    localStorage.setItem("userId", user_id);
  }, accounts[0]);
  const open = () => page.goto(`/channels/${guild_id}/${channel_id}`);
  const close = async () => {
    await browser.close();
    await server.close();
  };
  return {
    browser,
    page,
    baseURL,
    outDir,
    open,
    close,
    userId: accounts[0].user_id as string,
    token: accounts[0].token as string,
    otherToken: accounts[1].token as string,
    guildId: guild_id,
    channelId: channel_id,
  };
}

export const getMessageList = (page: Page) => page.getByRole("region", { name: "Messages" });

export interface TraceEvent {
  name: string;
  /** Process and thread. */
  pid: number;
  tid: number;
  args?: { name?: string };
  /** Thread CPU time at the event's start, and its duration, in microseconds. Unaffected by other processes. */
  tts: number;
  tdur?: number;
}

export async function trace(browser: Browser, page: Page, categories: string[], act: () => Promise<void>) {
  await browser.startTracing(page, { categories });
  await act();
  const { traceEvents } = JSON.parse((await browser.stopTracing()).toString()) as { traceEvents: TraceEvent[] };
  return traceEvents;
}

/** Returns the CPU time of the page's longest task, in milliseconds. */
export function findLongestTask(events: readonly TraceEvent[]): number {
  const main = events.find(({ name, args }) => name === "thread_name" && args?.name === "CrRendererMain");
  const tasks = events.filter(({ pid, tid, name }) => pid === main?.pid && tid === main.tid && /RunTask$/.test(name));
  return Math.max(...tasks.map(({ tdur = 0 }) => tdur)) / 1000;
}

declare global {
  interface Window {
    drawn: (name: string, task: () => void) => Promise<void>;
  }
}

/** Defines `window.drawn`, which runs a task and marks the time from its start to the frame that shows its result. */
export function addMarks(): void {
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

/** Returns the median CPU time between the start and end marks of a name, in milliseconds. */
export function getMedianTime(events: readonly TraceEvent[], name: string): number {
  const timesOf = (mark: string) => events.filter((event) => event.name === `${name}-${mark}`).map(({ tts }) => tts);
  const ends = timesOf("end");
  return getMedian(timesOf("start").map((start, index) => ends[index]! - start)) / 1000;
}
