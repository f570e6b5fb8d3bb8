// Checks voice by the media that a page receives, not by its icons.
import { type Browser, type BrowserContextOptions, expect, type Page } from "@playwright/test";
import { callApi, openAs, openWorld, type Person, waitForServices } from "./world.ts";

declare global {
  interface Window {
    peerConnections: RTCPeerConnection[];
    capturedTracks: MediaStreamTrack[];
    /** The energy of the voices that have reached the speakers. */
    playedEnergy: number;
  }
}

/** The fake microphone beeps once a second, so a window of this length holds a beep. */
const WINDOW_MS = 1300;
/** A page with less new energy counts as silent. Comfort noise stays far below this limit, a beep is far above. */
const SILENCE = 1e-4;

/** To be called before the page loads. Records its peer connections, the devices it opens and the voices it plays. */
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
    // Voices play through Web Audio, where WebRTC's own `totalAudioEnergy` stays 0. Sound effects have another context.
    window.playedEnergy = 0;
    const meters = new WeakMap<BaseAudioContext, AudioNode>();
    const { createMediaStreamSource } = AudioContext.prototype;
    const connect = AudioNode.prototype.connect as (this: AudioNode, target: AudioNode) => AudioNode;
    AudioContext.prototype.createMediaStreamSource = function (stream) {
      if (!meters.has(this)) {
        const meter = this.createScriptProcessor(4096, 1, 1);
        meter.onaudioprocess = ({ inputBuffer }) => {
          for (const sample of inputBuffer.getChannelData(0)) window.playedEnergy += sample ** 2 / this.sampleRate;
        };
        connect.call(meter, this.destination);
        meters.set(this, meter);
      }
      return createMediaStreamSource.call(this, stream);
    };
    AudioNode.prototype.connect = function (this: AudioNode, target: AudioNode) {
      return connect.call(this, (target === this.context.destination && meters.get(this.context)) || target);
    } as AudioNode["connect"];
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

const playedEnergy = (page: Page) => page.evaluate(() => window.playedEnergy);

const framesDecoded = (page: Page) =>
  page.evaluate(async () => {
    const open = window.peerConnections.filter(({ signalingState }) => signalingState !== "closed");
    const entries = (await Promise.all(open.map((peer) => peer.getStats()))).flatMap((report) => [...report.values()]);
    return entries.reduce((sum: number, entry) => sum + (entry.framesDecoded ?? 0), 0);
  });

/** Polls by how much a counter grows within `milliseconds`. */
function growth(page: Page, read: (page: Page) => Promise<number>, milliseconds: number) {
  const measure = async () => {
    const before = await read(page);
    await page.waitForTimeout(milliseconds);
    return (await read(page)) - before;
  };
  return expect.poll(measure, { intervals: [0], timeout: 20_000 });
}

export const expectSound = (page: Page) => growth(page, playedEnergy, 300).toBeGreaterThan(SILENCE);
export const expectSilence = (page: Page) => growth(page, playedEnergy, WINDOW_MS).toBeLessThan(SILENCE);
export const expectVideo = (page: Page) => growth(page, framesDecoded, 300).toBeGreaterThan(0);

/** The kinds of the devices that the page holds open. */
export const openDevices = (page: Page) =>
  page.evaluate(() => window.capturedTracks.filter(({ readyState }) => readyState === "live").map(({ kind }) => kind));

/** Returns the voice channels that a user is in, according to the platform. */
export async function channelsOf(page: Page, { user_id }: Person): Promise<string[]> {
  const states: { channel_id: string }[] = await (await page.request.get(`/api/test/voice/${user_id}`)).json();
  return states.map(({ channel_id }) => channel_id);
}

/** Creates a world with the voice channels "Lounge" and "Porch". `open` signs a user in, in a new browser context. */
export async function openVoiceWorld(page: Page, browser: Browser, options?: BrowserContextOptions) {
  const world = await openWorld(page);
  const create = async (name: string): Promise<string> =>
    (await callApi(page, world.accounts[0], "POST", `/guilds/${world.guild_id}/channels`, { name, type: 2 })).id;
  const [lounge, porch] = [await create("Lounge"), await create("Porch")];

  /** `stored` sets entries of the local storage, by the stores' names. */
  async function open(person: Person, stored: Record<string, object> = {}, prepare?: (page: Page) => Promise<unknown>) {
    const own = await (await browser.newContext(options)).newPage();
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
  await waitForServices(page);
}
