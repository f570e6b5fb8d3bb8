// Synthesises the sound effects into src/voice/sounds/files/. Run it after changing a tune: `npx node scripts/sounds.ts`.
// All are soft mallet notes of one pentatonic scale: rising for "on" and "join", falling for "off" and "leave".
import { mkdirSync, writeFileSync } from "node:fs";
import { Mp3Encoder } from "@breezystack/lamejs";
import type { SoundType } from "../src/voice/sounds/SoundStore.ts";

const FOLDER = "src/voice/sounds/files";
const RATE = 44_100;
/** Silence before the first note, because the player fades in. */
const LEAD_SECONDS = 0.05;

interface Tune {
  /** MIDI note numbers; null is a rest. */
  notes: (number | null)[];
  /** Seconds from one note to the next. */
  step: number;
  /** Seconds in which a note falls to a third of its volume. */
  decay: number;
  level?: number;
  /** The whole length of a sound that is played in a loop, including the pause. */
  seconds?: number;
}

const [D4, E4, A4, B4, D5, E5, FS5, A5, B5, D6] = [62, 64, 69, 71, 74, 76, 78, 81, 83, 86];
const TUNES: Record<SoundType, Tune> = {
  mute: { notes: [D5, A4], step: 0.07, decay: 0.05 },
  unmute: { notes: [A4, D5], step: 0.07, decay: 0.05 },
  deaf: { notes: [B4, A4, D4], step: 0.07, decay: 0.07 },
  undeaf: { notes: [D4, A4, B4], step: 0.07, decay: 0.07 },
  message: { notes: [A5, D6], step: 0.085, decay: 0.11, level: 0.7 },
  "incoming-ring": { notes: [D5, FS5, A5, FS5, null, null, E5, A5, B5, A5], step: 0.14, decay: 0.17, seconds: 3 },
  "user-join": { notes: [D5, A5], step: 0.11, decay: 0.13 },
  "user-leave": { notes: [A5, D5], step: 0.11, decay: 0.13 },
  "user-move": { notes: [D5, A5, FS5], step: 0.08, decay: 0.1 },
  "viewer-join": { notes: [FS5, B5], step: 0.06, decay: 0.06, level: 0.5 },
  "viewer-leave": { notes: [B5, FS5], step: 0.06, decay: 0.06, level: 0.5 },
  "voice-disconnect": { notes: [FS5, D5, A4, D4], step: 0.085, decay: 0.13 },
  "camera-on": { notes: [B4, E5, E5], step: 0.06, decay: 0.06 },
  "camera-off": { notes: [E5, B4, E4], step: 0.06, decay: 0.06 },
  "screen-share-start": { notes: [A4, D5, E5, A5], step: 0.055, decay: 0.09 },
  "screen-share-stop": { notes: [A5, E5, D5, A4], step: 0.055, decay: 0.09 },
};

/** Multiples of the pitch and their strength. Higher ones fade sooner. */
const PARTIALS = [
  [1, 1],
  [2, 0.18],
  [4, 0.07],
] as const;

function render({ notes, step, decay, level = 0.9, seconds }: Tune): Int16Array {
  const samples = new Float64Array(Math.ceil((seconds ?? LEAD_SECONDS + notes.length * step + decay * 6) * RATE));
  for (const [index, note] of notes.entries()) {
    if (note === null) continue;
    const pitch = 440 * 2 ** ((note - 69) / 12);
    const start = Math.round((LEAD_SECONDS + index * step) * RATE);
    for (let at = start; at < samples.length; at++) {
      const time = (at - start) / RATE;
      const attack = 1 - Math.exp(-time / 0.003);
      for (const [multiple, strength] of PARTIALS)
        samples[at]! +=
          attack * strength * Math.exp((-time * multiple) / decay) * Math.sin(2 * Math.PI * pitch * multiple * time);
    }
  }
  const peak = samples.reduce((highest, sample) => Math.max(highest, Math.abs(sample)), 0);
  return Int16Array.from(samples, (sample) => (sample / peak) * level * 0x7fff);
}

mkdirSync(FOLDER, { recursive: true });
for (const [name, tune] of Object.entries(TUNES)) {
  const encoder = new Mp3Encoder(1, RATE, 64);
  const parts = [encoder.encodeBuffer(render(tune)), encoder.flush()];
  writeFileSync(`${FOLDER}/${name}.mp3`, Buffer.concat(parts.map((part) => Buffer.from(part))));
}
