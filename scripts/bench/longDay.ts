import type { CDPSession } from "@playwright/test";
import { openClient } from "./client.ts";
import type { Measure } from "./Measure.ts";

const SWITCHES = 2000;
const MESSAGES = 20_000;
const CALLS = 50;
/** The simulated day has this many equal rounds. After the early ones, every cache has reached its limit. */
const ROUNDS = 10;
const EARLY_ROUNDS = 3;
/** Time for timers, toasts and transitions to end, in milliseconds. */
const PAUSE = 3000;

type Client = Awaited<ReturnType<typeof openClient>>;

async function post({ baseURL }: Client, token: string, path: string, body: object) {
  const answer = await fetch(`${baseURL}api/v1/${path}`, {
    method: "POST",
    headers: { authorization: token, "content-type": "application/json" },
    body: JSON.stringify(body),
  });
  if (!answer.ok) throw new Error(`${path}: ${answer.status} ${await answer.text()}`);
  return answer.json();
}

/** Finds the element inside the page, because Playwright's own selectors would keep elements alive. */
async function click({ page }: Client, selector: string): Promise<void> {
  await waitFor({ page }, selector);
  await page.evaluate(async (selector) => {
    document.querySelector<HTMLElement>(selector)!.click();
    await new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve)));
  }, selector);
}

async function waitFor({ page }: Pick<Client, "page">, selector: string, isThere = true): Promise<void> {
  await page.waitForFunction(({ selector, isThere }) => Boolean(document.querySelector(selector)) === isThere, {
    selector,
    isThere,
  });
}

async function openChannel(client: Client, id: string): Promise<void> {
  await click(client, `[data-row-id="${id}"] a`);
  await waitFor(client, `article[data-channel-id="${id}"]`);
}

async function takeCall(client: Client, id: string): Promise<void> {
  const hangUp = 'section button[aria-label="Disconnect"]';
  await click(client, `[data-row-id="${id}"] a`);
  await client.page.waitForFunction(() => document.body.textContent.includes("Voice Connected"));
  // The second click opens the call's own page.
  await click(client, `[data-row-id="${id}"] a`);
  await waitFor(client, 'main button[aria-label="Disconnect"]');
  await click(client, hangUp);
  await waitFor(client, hangUp, false);
}

/** Makes every text different, so that a cache with texts as its keys grows as it does in real use. */
function compose(number: number, userId: string, last: object | undefined) {
  const texts = [
    `**swell** ${number}`,
    `<@${userId}> ${number} 😂`,
    `\`\`\`js\nconst swell = ${number};\n\`\`\``,
    `> who drives?\nsee https://example.com/charts/${number}`,
    `||${number}|| at <t:${1_800_000_000 + number}:R>`,
    `- wax\n- coffee ${number}`,
    `ok ${number}`,
  ];
  const isReply = last && number % 9 === 0;
  return { content: texts[number % texts.length], message_reference: isReply ? last : undefined };
}

/**
 * The engine's optimized code grows all day, up to a sixth of the heap, and would hide what the client itself keeps.
 * Precise call counts only work with unoptimized code, so starting them makes the engine drop the optimized code.
 */
async function dropOptimizedCode(devTools: CDPSession): Promise<void> {
  await devTools.send("Profiler.enable");
  await devTools.send("Profiler.startPreciseCoverage", { callCount: true });
  await devTools.send("Profiler.stopPreciseCoverage");
  await devTools.send("Profiler.disable");
}

async function measureUsage({ page }: Client, devTools: CDPSession) {
  await page.waitForTimeout(PAUSE);
  await dropOptimizedCode(devTools);
  // The console keeps whatever was logged for as long as a debugger is attached.
  await devTools.send("Runtime.discardConsoleEntries");
  // Finalizers and the browser's own heap each free more for the next collection.
  for (let pass = 0; pass < 4; pass++) await devTools.send("HeapProfiler.collectGarbage");
  const { usedSize } = await devTools.send("Runtime.getHeapUsage");
  const { nodes, jsEventListeners } = await devTools.send("Memory.getDOMCounters");
  return { heap: usedSize / 1e6, nodes, listeners: jsEventListeners };
}

async function spendDay() {
  const client = await openClient(80, { channels: 3 });
  const { page, guildId, userId, token, otherToken } = client;
  try {
    await page.context().grantPermissions(["microphone"]);
    await client.open();
    await waitFor(client, "article");
    const ids = await page.evaluate(() =>
      [...document.querySelectorAll<HTMLAnchorElement>("aside [data-row-id] a")].map(
        ({ href }) => href.split("/").at(-1)!,
      ),
    );
    const lounge = await post(client, token, `guilds/${guildId}/channels`, { name: "Lounge", type: 2 });
    const empty = await post(client, token, `guilds/${guildId}/channels`, { name: "empty", type: 0 });
    const devTools = await page.context().newCDPSession(page);
    const references = new Map<string, object>();
    let sent = 0;

    async function spendRounds(count: number) {
      for (let step = 1; step <= (count * SWITCHES) / ROUNDS; step++) {
        await openChannel(client, ids[step % ids.length]!);
        // The messages go to the open channel and to the others in turn.
        for (let left = MESSAGES / SWITCHES; left > 0; left--) {
          const id = ids[++sent % ids.length]!;
          const body = compose(sent, userId, references.get(id));
          const message = await post(client, otherToken, `channels/${id}/messages`, body);
          references.set(id, { channel_id: id, message_id: message.id });
        }
        if (step % (SWITCHES / CALLS) === 0) await takeCall(client, lounge.id);
      }
      // Both measurements need the same screen. An empty channel always looks the same.
      await click(client, `[data-row-id="${empty.id}"] a`);
      return measureUsage(client, devTools);
    }
    return { early: await spendRounds(EARLY_ROUNDS), late: await spendRounds(ROUNDS - EARLY_ROUNDS) };
  } finally {
    await client.close();
  }
}

let day: ReturnType<typeof spendDay> | undefined;

/** The heap may grow more, because the engine keeps some optimized code and data about the code that it dropped. */
const GOALS = { heap: 1.05, nodes: 1.02, listeners: 1.02 };
const NAMES = { heap: "heap without optimized code", nodes: "nodes", listeners: "listeners" };

export const measures: Measure[] = (["heap", "nodes", "listeners"] as const).map((what) => ({
  name: `${NAMES[what]} after ${SWITCHES} channel switches, ${MESSAGES} messages and ${CALLS} calls joined and left`,
  baseline: `the same after ${EARLY_ROUNDS} of ${ROUNDS} parts of that`,
  goal: GOALS[what],
  run: async () => {
    day ??= spendDay();
    const { early, late } = await day;
    return { measured: late[what], baseline: early[what] };
  },
}));
