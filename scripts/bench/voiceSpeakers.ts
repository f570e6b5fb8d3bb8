import { SignalResponse } from "@livekit/protocol";
import type { Page, WebSocketRoute } from "@playwright/test";
import { clickChannel, join, openVoiceWorld } from "../../e2e/voiceMedia.ts";
import { callApi, openWorld, type Person } from "../../e2e/world.ts";
import { openClient } from "./client.ts";
import type { Measure } from "./Measure.ts";
import { fetchVoiceToken, openBare } from "./voiceJoin.ts";

const [FEW, MANY] = [4, 25];

interface Fiber {
  flags: number;
  child: Fiber | null;
  sibling: Fiber | null;
  alternate: Fiber | null;
}

declare global {
  interface Window {
    redraws: number;
  }
}

/** Counts the components that React runs, through the hook of its developer tools. */
const countRedraws = (page: Page) =>
  page.addInitScript(() => {
    const PERFORMED_WORK = 1;
    function count(fiber: Fiber): void {
      if (fiber.flags & PERFORMED_WORK) window.redraws++;
      if (fiber.child === fiber.alternate?.child) return;
      for (let child = fiber.child; child; child = child.sibling) count(child);
    }
    window.redraws = 0;
    const hook = {
      supportsFiber: true,
      inject: () => 1,
      onCommitFiberRoot: (_: number, root: { current: Fiber }) => count(root.current),
    };
    Object.assign(window, { __REACT_DEVTOOLS_GLOBAL_HOOK__: hook });
  });

export const measures: Measure[] = [
  {
    name: `components redrawn by a change of speaker among ${MANY} participants`,
    baseline: `the same among ${FEW}`,
    goal: 1,
    run: async () => {
      const { browser, page, baseURL, close } = await openClient(0);
      try {
        const { accounts, channel_id, lounge, open } = await openVoiceWorld(page, browser, {
          baseURL,
          permissions: ["microphone"],
        });
        let signal!: WebSocketRoute;
        const viewer = await open(accounts[0], { LocalVoiceStateStore: { hasUserSetMute: true } }, async (own) => {
          await countRedraws(own);
          await own.routeWebSocket(/\/voice\//, (route) => {
            signal = route;
            route.connectToServer();
          });
        });
        await join(viewer);
        await clickChannel(viewer);

        const { code } = await callApi(page, accounts[0], "POST", `/channels/${channel_id}/invites`, {});
        await openBare(page);
        const guests: Person[] = [];
        const sids: string[] = [];
        async function fillTo(count: number) {
          while (sids.length + 1 < count) {
            if (guests.length === 0) guests.push(...(await openWorld(page)).accounts);
            const guest = guests.pop()!;
            await callApi(page, guest, "POST", `/invites/${code}`);
            await fetchVoiceToken(page, guest, lounge);
            sids.push(
              await page.evaluate(async () => {
                const room = new window.LivekitClient.Room();
                await room.connect(window.grant.endpoint, window.grant.token);
                return room.localParticipant.sid;
              }),
            );
          }
          await viewer.getByText(`${count} participants in call`).waitFor({ state: "attached" });
          await viewer
            .getByRole("button", { name: "Open profile for" })
            .nth(count - 1)
            .waitFor();
        }

        // Sends the message that the media server sends for a new speaker, because real voices can't be timed.
        async function changeSpeaker(from: number, to: number): Promise<number> {
          const speakers = [
            { sid: sids[from], active: false },
            { sid: sids[to], active: true, level: 1 },
          ];
          const before = await viewer.evaluate(() => window.redraws);
          signal.send(
            Buffer.from(new SignalResponse({ message: { case: "speakersChanged", value: { speakers } } }).toBinary()),
          );
          await viewer.waitForFunction((known) => window.redraws > known, before);
          return (await viewer.evaluate(() => window.redraws)) - before;
        }
        // Takes the median of several changes, because the clock of the voice panel also causes redraws.
        async function take(count: number): Promise<number> {
          await fillTo(count);
          await changeSpeaker(2, 1);
          const counts: number[] = [];
          for (let round = 0; round < 5; round++) counts.push(await changeSpeaker(1, 2), await changeSpeaker(2, 1));
          return counts.toSorted((one, other) => one - other)[counts.length >> 1]!;
        }

        const baseline = await take(FEW);
        return { measured: await take(MANY), baseline };
      } finally {
        await close();
      }
    },
  },
];
