import { getMessageList, openClient, type TraceEvent, trace } from "./client.ts";
import type { Measure } from "./Measure.ts";

const MESSAGES = 5000;
/** In pixels, and in pixels a second: as fast as a wheel turns. */
const WAY = 60_000;
const SPEED = 6000;

/** The longest that the page was busy without a pause, in milliseconds. */
function findLongestTask(events: readonly TraceEvent[]): number {
  const main = events.find(({ name, args }) => name === "thread_name" && args?.name === "CrRendererMain");
  const tasks = events.filter(({ pid, tid, name }) => pid === main?.pid && tid === main.tid && /RunTask$/.test(name));
  return Math.max(...tasks.map(({ tdur = 0 }) => tdur)) / 1000;
}

export const measures: Measure[] = [
  {
    name: `the longest task while a history of ${MESSAGES} messages is scrolled`,
    baseline: "50 ms",
    goal: 1,
    run: async () => {
      const { browser, page, open, close } = await openClient(MESSAGES);
      try {
        await open();
        const list = getMessageList(page);
        await list.getByRole("article").nth(20).waitFor();
        const devTools = await page.context().newCDPSession(page);
        const scroll = (yDistance: number) =>
          devTools.send("Input.synthesizeScrollGesture", { x: 800, y: 450, yDistance, speed: SPEED });
        const events = await trace(browser, page, ["toplevel"], async () => {
          await scroll(WAY);
          await scroll(-WAY / 2);
        });
        return { measured: findLongestTask(events), baseline: 50 };
      } finally {
        await close();
      }
    },
  },
];
