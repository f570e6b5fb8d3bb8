import { findLongestTask, getMessageList, openClient, trace } from "./client.ts";
import type { Measure } from "./Measure.ts";

const MESSAGES = 5000;
/** The distance to scroll, in pixels. `SPEED` is in pixels per second: as fast as a mouse wheel scrolls. */
const WAY = 60_000;
const SPEED = 6000;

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
