import { findLongestTask, openClient, trace } from "./client.ts";
import type { Measure } from "./Measure.ts";

const FRIENDS = 5000;
const CONVERSATIONS = 1000;

/** Opens a client in a guild. The user has `FRIENDS` friends and `CONVERSATIONS` DMs. */
async function openCrowded() {
  const client = await openClient(1);
  const { page, userId } = client;
  const data = { user_id: userId, friends: FRIENDS, conversations: CONVERSATIONS };
  const friendIds: string[] = await (await page.request.post("/api/test/friends", { data })).json();
  await client.open();
  await page.getByRole("article").first().waitFor();
  // Waits for the rest of the start, which another measure covers.
  await page.waitForLoadState("networkidle");
  // Selectors by role would walk the whole page, inside the measured tasks.
  async function showAllFriends() {
    await page.locator('nav a[href="/channels/@me"]').click();
    await page.locator('[role="tab"]').nth(1).click();
    await page.locator("[data-friend]").first().waitFor();
  }
  return { ...client, friendIds, showAllFriends };
}

export const measures: Measure[] = [
  {
    name: `the longest task while ${FRIENDS} friends and ${CONVERSATIONS} conversations are opened and scrolled`,
    baseline: "50 ms",
    goal: 1,
    run: async () => {
      const { browser, page, showAllFriends, close } = await openCrowded();
      try {
        const devTools = await page.context().newCDPSession(page);
        const events = await trace(browser, page, ["toplevel"], async () => {
          await showAllFriends();
          for (const x of [800, 200]) {
            await devTools.send("Input.synthesizeScrollGesture", { x, y: 450, yDistance: -20_000, speed: 6000 });
          }
        });
        return { measured: findLongestTask(events), baseline: 50 };
      } finally {
        await close();
      }
    },
  },
  {
    name: `rows changed by one presence among ${FRIENDS} friends`,
    baseline: "one row",
    goal: 1,
    run: async () => {
      const { page, userId, friendIds, showAllFriends, close } = await openCrowded();
      try {
        await showAllFriends();
        const changed = await page.evaluateHandle(() => {
          const rows = new Set<Element | null>();
          const list = document.querySelector("main")!;
          new MutationObserver((changes) => {
            for (const { target } of changes) {
              rows.add((target instanceof Element ? target : target.parentElement!).closest("[data-friend]"));
            }
          }).observe(list, { subtree: true, childList: true, attributes: true, characterData: true });
          return rows;
        });
        const d = { user: { id: friendIds[3] }, status: "idle" };
        const frame = { op: 0, t: "PRESENCE_UPDATE", d };
        await page.request.post("/api/test/gateway", { data: { user_id: userId, frame } });
        await page.locator(`[data-friend="${friendIds[3]}"]`, { hasText: "Idle" }).waitFor();
        return { measured: await changed.evaluate((rows) => rows.size), baseline: 1 };
      } finally {
        await close();
      }
    },
  },
];
