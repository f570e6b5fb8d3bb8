import type { Locator, Page } from "@playwright/test";
import { getMedianTime, getMessageList, openClient, trace } from "./client.ts";
import type { Measure, Result } from "./Measure.ts";

const ROUNDS = 18;
const PRESSES = 10;
/** Time for everything that a page still does after a key press, in milliseconds. */
const PAUSE = 50;

/** Adds a bare text area for the baseline. Marks the time from each key press to its frame, in both fields. */
function addBareField(composer: HTMLTextAreaElement): void {
  const bare = document.createElement("textarea");
  const { width, height } = composer.getBoundingClientRect();
  bare.id = "bare";
  bare.value = composer.value;
  bare.style.cssText = `position:fixed;top:0;left:0;z-index:9999;width:${width}px;height:${Math.min(height, 450)}px`;
  bare.style.font = getComputedStyle(composer).font;
  document.body.append(bare);
  const mark = ({ target }: Event) => {
    const name = target === bare ? "baseline" : "measured";
    performance.mark(`${name}-start`);
    const markFrame = () =>
      requestAnimationFrame(() => {
        const { port1, port2 } = new MessageChannel();
        port1.onmessage = () => performance.mark(`${name}-end`);
        port2.postMessage(0);
      });
    window.addEventListener("input", markFrame, { capture: true, once: true });
  };
  window.addEventListener("keydown", mark, true);
}

async function type(page: Page, field: Locator): Promise<void> {
  await field.focus();
  await page.waitForTimeout(4 * PAUSE);
  for (let press = 0; press < PRESSES; press++) {
    await page.keyboard.press(press % 2 ? "Backspace" : "a");
    await page.waitForTimeout(PAUSE);
  }
}

/** Types and deletes a letter at the end of a draft, in the composer and in a bare text area in turns. */
async function measureTyping(write: (mention: string) => string, isSuggesting = false): Promise<Result> {
  const { browser, page, open, close, userId } = await openClient(80, { members: isSuggesting ? 100_000 : 0 });
  try {
    await open();
    const composer = page.getByRole("textbox", { name: /^Message / });
    await composer.focus();
    await composer.evaluate(
      (field, text) => {
        const clipboardData = new DataTransfer();
        clipboardData.setData("text/plain", text);
        field.dispatchEvent(new ClipboardEvent("paste", { clipboardData, bubbles: true, cancelable: true }));
      },
      write(`<@${userId}>`),
    );
    if (isSuggesting) await page.getByRole("option").nth(9).waitFor();
    // Waits until the list has drawn all rows and highlighted their code, which it does in steps.
    await getMessageList(page).locator(".hljs-keyword").first().waitFor({ state: "attached" });
    for (let drawn = ""; drawn !== (await getMessageList(page).innerHTML()); ) {
      drawn = await getMessageList(page).innerHTML();
      await page.waitForTimeout(40 * PAUSE);
    }
    await composer.evaluate(addBareField);
    const changes = await getMessageList(page).evaluateHandle((list) => {
      const seen: MutationRecord[] = [];
      new MutationObserver((records) => seen.push(...records)).observe(list, {
        subtree: true,
        childList: true,
        characterData: true,
      });
      return seen;
    });
    const events = await trace(browser, page, ["blink.user_timing"], async () => {
      for (let round = 0; round < ROUNDS; round++) {
        await type(page, composer);
        await type(page, page.locator("#bare"));
      }
    });
    if (await changes.evaluate((seen) => seen.length)) throw new Error("Typing has redrawn message rows.");
    return { measured: getMedianTime(events, "measured"), baseline: getMedianTime(events, "baseline") };
  } finally {
    await close();
  }
}

const common = { baseline: "a bare text area on the same page", goal: 1.5 };

export const measures: Measure[] = [
  { ...common, name: "a key press in the composer", run: () => measureTyping((mention) => `${mention} see you `) },
  {
    ...common,
    name: "a key press with the suggestions open, 100,000 members",
    run: () => measureTyping((mention) => `${mention} @m`, true),
  },
  {
    ...common,
    name: "a key press in a draft of 4,000 characters with 50 mentions",
    run: () => measureTyping((mention) => `${mention} ${"swell ".repeat(12)}`.repeat(50)),
  },
];
