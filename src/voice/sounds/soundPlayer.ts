import { isSafari } from "@/core/shell/platformFlags";
import { Logger } from "@/core/util/Logger";
import { waitForTask, waitIfMuted } from "@/core/window/openWindows";
import { followOutputDevice } from "../devices/followOutputDevice";
import { CustomSoundsDB } from "./CustomSoundsDB";
import type { SoundType } from "./SoundStore";

const log = new Logger("SoundPlayer");
const defaultSoundUrls = import.meta.glob<string>("./files/*.mp3", {
  eager: true,
  query: "?no-inline",
  import: "default",
});

const PEAK_GAIN = 0.4 * 0.8;
const FADE_SECONDS = 0.08;
const RESUME_WITHIN_MS = 300;

function openContext(): AudioContext {
  const audio = new AudioContext();
  followOutputDevice(audio);
  // Browsers keep a page silent until it is used. A ring that began before is heard from then on.
  for (const name of ["click", "keydown"])
    addEventListener(name, () => void audio.resume(), { once: true, capture: true });
  return audio;
}

/** Safari allows sound only to a context that exists during a press. One opened by the first call would be silent. */
let context = isSafari ? openContext() : undefined;
const buffers = new Map<SoundType, AudioBuffer>();
/** The default sounds that were loaded ahead. */
const files = new Map<SoundType, Blob>();
CustomSoundsDB.onChange = (type) => buffers.delete(type);

/** Decodes the user's own sound, or the default one if there is none or it can't be played. */
async function decode(audio: AudioContext, type: SoundType): Promise<AudioBuffer> {
  try {
    const custom = await CustomSoundsDB.getCustomSound(type);
    if (custom) return await audio.decodeAudioData(await custom.blob.arrayBuffer());
  } catch (error) {
    log.warn(`The custom sound ${type} is unusable`, error);
  }
  return audio.decodeAudioData(await (files.get(type) ?? (await fetchFile(type))).arrayBuffer());
}

const fetchFile = async (type: SoundType) => (await fetch(defaultSoundUrls[`./files/${type}.mp3`]!)).blob();

/** Loads the sounds that call for attention, which must play even after a release has removed this page's files. */
export async function preloadAlertSounds(): Promise<void> {
  for (const type of ["incoming-ring", "message"] as const) files.set(type, await fetchFile(type));
}

/** Plays a sound, and resolves when it has ended. */
export async function play(type: SoundType, loop: boolean, stop: AbortSignal): Promise<void> {
  context ??= openContext();
  // Only one window plays a looping sound. Otherwise a ring would sound from each of them, slightly apart.
  if (loop) {
    await waitIfMuted();
    await waitForTask(`sound:${type}`, stop);
  }
  const audio = context;
  const buffer = buffers.get(type) ?? (await decode(audio, type));
  buffers.set(type, buffer);
  if (audio.state !== "running")
    await Promise.race([audio.resume(), new Promise((resolve) => setTimeout(resolve, RESUME_WITHIN_MS))]);
  // Blocked one-shots are dropped, or they would all sound at the first click.
  if (stop.aborted || (audio.state !== "running" && !loop)) return;

  const source = new AudioBufferSourceNode(audio, { buffer, loop });
  const volume = new GainNode(audio);
  source.connect(volume).connect(audio.destination);
  const fade = (from: number, to: number) =>
    volume.gain
      .cancelScheduledValues(0)
      .setValueAtTime(from, audio.currentTime)
      .linearRampToValueAtTime(to, audio.currentTime + FADE_SECONDS);
  fade(0, PEAK_GAIN);
  source.start();
  stop.addEventListener("abort", () => {
    fade(volume.gain.value, 0);
    source.stop(audio.currentTime + FADE_SECONDS);
  });
  await new Promise((resolve) => source.addEventListener("ended", resolve));
  volume.disconnect();
}
