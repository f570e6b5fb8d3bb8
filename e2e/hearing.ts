// Judges voice by what a page receives, never by its icons.
import { type Browser, expect, type Page } from "@playwright/test";
import { ask, openAs, openWorld, type Person } from "./people.ts";

declare global {
  interface Window {
    peerConnections: RTCPeerConnection[];
    capturedTracks: MediaStreamTrack[];
  }
}

/** The fake microphone beeps once a second, so a window of this length holds a beep. */
const WINDOW_MS = 1300;
/** Comfort noise stays far below it, a beep far above. */
const SILENCE = 1e-4;

/** Before the page loads: keeps hold of its peer connections and of the devices it opens. */
export function watchMedia(page: Page) {
  return page.addInitScript(() => {
    window.peerConnections = [];
    window.capturedTracks = [];
    window.RTCPeerConnection = class extends RTCPeerConnection {
      constructor(configuration?: RTCConfiguration) {
        super(configuration);
        window.peerConnections.push(this);
      }
    };
    for (const name of ["getUserMedia", "getDisplayMedia"] as const) {
      const open = navigator.mediaDevices[name].bind(navigator.mediaDevices);
      navigator.mediaDevices[name] = async (constraints?: MediaStreamConstraints) => {
        const stream = await open(constraints);
        window.capturedTracks.push(...stream.getTracks());
        return stream;
      };
    }
  });
}

/** One statistic of each stream that the page receives, by the stream's id. */
const received = (page: Page, field: string) =>
  page.evaluate(async (name) => {
    const open = window.peerConnections.filter(({ signalingState }) => signalingState !== "closed");
    const entries = (await Promise.all(open.map((peer) => peer.getStats()))).flatMap((report) => [...report.values()]);
    const streams = entries.filter(({ type }) => type === "inbound-rtp");
    return Object.fromEntries(streams.map((stream) => [stream.id as string, Number(stream[name] ?? 0)]));
  }, field);

async function growth(page: Page, field: string, milliseconds: number): Promise<number> {
  const before = await received(page, field);
  await page.waitForTimeout(milliseconds);
  const after = Object.entries(await received(page, field));
  return after.reduce((sum, [id, value]) => sum + Math.max(0, value - (before[id] ?? 0)), 0);
}

const intervals = [0];
export const expectSound = (page: Page) =>
  expect.poll(() => growth(page, "totalAudioEnergy", 300), { intervals, message: "sound" }).toBeGreaterThan(SILENCE);
export const expectSilence = (page: Page) =>
  expect
    .poll(() => growth(page, "totalAudioEnergy", WINDOW_MS), { intervals, message: "silence" })
    .toBeLessThan(SILENCE);
export const expectVideo = (page: Page) =>
  expect.poll(() => growth(page, "framesDecoded", 300), { intervals, message: "frames" }).toBeGreaterThan(0);

/** The kinds of the devices that the page holds open. */
export const openDevices = (page: Page) =>
  page.evaluate(() => window.capturedTracks.filter(({ readyState }) => readyState === "live").map(({ kind }) => kind));

/** The channels in which the platform believes somebody to be. */
export async function channelsOf(page: Page, { user_id }: Person): Promise<string[]> {
  const states: { channel_id: string }[] = await (await page.request.get(`/api/test/voice/${user_id}`)).json();
  return states.map(({ channel_id }) => channel_id);
}

/** A world with the voice channels "Lounge" and "Porch". `open` gives somebody a browser of their own. */
export async function openVoiceWorld(page: Page, browser: Browser) {
  const world = await openWorld(page);
  const create = async (name: string): Promise<string> =>
    (await ask(page, world.accounts[0], "POST", `/guilds/${world.guild_id}/channels`, { name, type: 2 })).id;
  const [lounge, porch] = [await create("Lounge"), await create("Porch")];

  /** `stored` presets stores of the device, by their keys. */
  async function open(person: Person, stored: Record<string, object> = {}, prepare?: (page: Page) => Promise<unknown>) {
    const own = await (await browser.newContext()).newPage();
    await watchMedia(own);
    // Noise suppression learns to remove the beep.
    const stores = { VoiceSettingsStore: { noiseSuppression: false, echoCancellation: false }, ...stored };
    await own.addInitScript((entries) => {
      for (const [key, value] of entries) localStorage[key] ??= JSON.stringify(value);
    }, Object.entries(stores));
    await prepare?.(own);
    await openAs(own, person, `/channels/${world.guild_id}/${world.channel_id}`);
    return own;
  }
  return { ...world, lounge, porch, open };
}

export const clickChannel = (page: Page, name = "Lounge") =>
  page.getByRole("link", { name: `${name} channel` }).click();

export async function join(page: Page, name?: string): Promise<void> {
  await clickChannel(page, name);
  await expect(page.getByRole("button", { name: "Voice Connected" })).toBeVisible();
}
