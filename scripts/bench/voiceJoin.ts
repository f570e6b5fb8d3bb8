import type { Page } from "@playwright/test";
import type * as LiveKit from "livekit-client";
import { join, openVoiceWorld, watchMedia } from "../../e2e/voiceMedia.ts";
import type { Person } from "../../e2e/world.ts";
import { openClient } from "./client.ts";
import { getMedian, type Measure } from "./Measure.ts";

const ROUNDS = 7;
/** In milliseconds. The client joins at most once a second, and the room needs time to settle. */
const PAUSE = 1200;

declare global {
  interface Window {
    LivekitClient: typeof LiveKit;
    bareRoom: LiveKit.Room;
    heardStreams?: number[];
    grant: { endpoint: string; token: string };
  }
}

/** Opens a page with nothing but `livekit-client`. */
export async function openBare(page: Page): Promise<void> {
  await watchMedia(page);
  // The security policy forbids a script tag.
  await page.addInitScript({ path: "node_modules/livekit-client/dist/livekit-client.umd.js" });
  // Any document of the server will do. One whose content Playwright provides can't access the local network.
  await page.goto("/version.json");
}

/** Gets the bare page's voice token in advance, whereas the client asks for its token only after the click. */
export async function fetchVoiceToken(page: Page, { token }: Person, channel_id: string): Promise<void> {
  await page.evaluate(
    async (login) => {
      const socket = new WebSocket(`ws://${location.host}/gateway?v=1&encoding=json&compress=none`);
      const send = (op: number, d: object | null) => socket.send(JSON.stringify({ op, d }));
      window.grant = await new Promise((resolve, reject) => {
        socket.onclose = ({ code }) => reject(new Error(`The gateway closed with ${code}`));
        socket.onmessage = ({ data }) => {
          const { op, t, d } = JSON.parse(data);
          if (op === 10) send(2, { token: login.token, properties: {} });
          if (t === "READY") send(4, { channel_id: login.channel_id });
          if (t === "VOICE_SERVER_UPDATE") resolve(d);
        };
      });
      setInterval(() => send(1, null), 10_000);
    },
    { token, channel_id },
  );
}

const joinBare = (page: Page, speaks: boolean) =>
  page.evaluate(async (isSpeaking) => {
    const start = Date.now();
    const { Room, RoomEvent } = window.LivekitClient;
    window.bareRoom = new Room()
      .on(RoomEvent.TrackPublished, (publication) => publication.setSubscribed(true))
      .on(RoomEvent.TrackSubscribed, (track) => track.attach());
    // The local media server doesn't subscribe participants by itself.
    await window.bareRoom.connect(window.grant.endpoint, window.grant.token, { autoSubscribe: false });
    if (isSpeaking) await window.bareRoom.localParticipant.setMicrophoneEnabled(true);
    return start;
  }, speaks);

const joinClient = (page: Page) =>
  page.getByRole("link", { name: "Lounge channel" }).evaluate((link: HTMLElement) => {
    const start = Date.now();
    link.click();
    return start;
  });

/** Returns the milliseconds from the start of `joins` to the first packet of a new stream at the listener. */
async function takeJoin(listener: Page, joins: () => Promise<number>): Promise<number> {
  const arrival = listener.evaluate(async () => {
    const deadline = Date.now() + 20_000;
    while (Date.now() < deadline) {
      for (const entry of (await window.peerConnections.at(-1)!.getStats()).values()) {
        if (entry.type !== "inbound-rtp" || !entry.packetsReceived || window.heardStreams?.includes(entry.ssrc))
          continue;
        window.heardStreams = [...(window.heardStreams ?? []), entry.ssrc];
        return Date.now();
      }
      await new Promise((resolve) => setTimeout(resolve, 5));
    }
    throw new Error("No audio arrived");
  });
  const [start, end] = await Promise.all([joins(), arrival]);
  return end - start;
}

export const measures: Measure[] = [
  {
    name: "from a click on a voice channel, hovered before, to audio arriving at another page",
    baseline: "two bare pages with livekit-client on the same server",
    goal: 1.3,
    run: async () => {
      const { browser, page, baseURL, close } = await openClient(0);
      try {
        const options = { baseURL, permissions: ["microphone"] };
        const { accounts, porch, open } = await openVoiceWorld(page, browser, options);
        const muted = { LocalVoiceStateStore: { hasUserSetMute: true } };
        const [speaker, listener] = [
          await open(accounts[0], { VoiceSettingsStore: {} }),
          await open(accounts[1], muted),
        ];
        const [bareSpeaker, bareListener] = [await browser.newPage(options), await browser.newPage(options)];
        for (const bare of [bareSpeaker, bareListener]) {
          await openBare(bare);
          await fetchVoiceToken(bare, accounts[2], porch);
        }
        await Promise.all([join(listener), joinBare(bareListener, false)]);
        await speaker.getByRole("link", { name: "Lounge channel" }).hover();

        const times = { measured: [] as number[], baseline: [] as number[] };
        for (let round = 0; round < ROUNDS; round++) {
          await page.waitForTimeout(PAUSE);
          times.measured.push(await takeJoin(listener, () => joinClient(speaker)));
          await speaker.getByRole("button", { name: "Disconnect" }).click();
          await page.waitForTimeout(PAUSE);
          times.baseline.push(await takeJoin(bareListener, () => joinBare(bareSpeaker, true)));
          await bareSpeaker.evaluate(() => window.bareRoom.disconnect());
        }
        return { measured: getMedian(times.measured), baseline: getMedian(times.baseline) };
      } finally {
        await close();
      }
    },
  },
];
