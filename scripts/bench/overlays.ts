import { addMarks, getMedianTime, openClient, trace } from "./client.ts";
import type { Measure } from "./Measure.ts";

const CHANNELS = 300;
const MESSAGES = 80;
const SLOWDOWN = 4;
const ROUNDS = 21;
/** Time for opening and closing transitions to end, in milliseconds. */
const PAUSE = 300;

export const measures: Measure[] = [
  {
    name: `from a press on the inbox to the painted frame, among ${CHANNELS} channels on a processor ${SLOWDOWN} × slower`,
    baseline: "a menu, which leaves the page as it is",
    goal: 2,
    run: async () => {
      const { browser, page, open, close } = await openClient(MESSAGES, { channels: CHANNELS });
      try {
        await page.addInitScript(addMarks);
        await open();
        await page.locator("aside [data-row-name]").nth(CHANNELS).waitFor({ state: "attached" });
        await page.waitForLoadState("networkidle");
        const session = await page.context().newCDPSession(page);
        await session.send("Emulation.setCPUThrottlingRate", { rate: SLOWDOWN });
        const events = await trace(browser, page, ["blink.user_timing"], async () => {
          for (let round = 0; round < ROUNDS; round++) {
            for (const [name, label] of [
              ["measured", "Inbox"],
              ["baseline", "Notification Settings"],
            ] as const) {
              await page
                .getByRole("button", { name: label })
                .evaluate((button: HTMLElement, name) => window.drawn(name, () => button.click()), name);
              await page.waitForTimeout(PAUSE);
              await page.keyboard.press("Escape");
              await page.waitForTimeout(PAUSE);
            }
          }
        });
        return { measured: getMedianTime(events, "measured"), baseline: getMedianTime(events, "baseline") };
      } finally {
        await close();
      }
    },
  },
];
