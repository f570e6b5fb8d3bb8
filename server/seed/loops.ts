/*
 * Makes moving pictures out of SVG drawings. A short loop places one shape, moved a little further
 * in each frame, over a gradient and its title; the frames become either a GIF or a stored video.
 * A longer film draws one wide scene once and cuts a sliding window out of it. Titles also
 * determine the ids, and so the paths under which the videos are stored.
 */
import sharp, { type Sharp } from "sharp";
import { storeVideo } from "../media/files.ts";
import { drawScene, drawWord, type Scene } from "./scenes.ts";
import { SHAPES } from "./shapes.ts";

/**
 * The view box of the frames has the same measures, centred on the origin, so one unit is one
 * pixel. Change them together.
 */
export const LOOP_SIZE = { width: 360, height: 270 };
/**
 * At 60 ms a frame, a GIF runs for 960 ms.
 */
const FRAMES = 16;

/** How a shape moves while `t` goes from 0 to 1 and begins again. */
const MOVES = {
  // The absolute value turns one sine wave into two hops, highest at a quarter and three quarters.
  // Negative is up in SVG.
  bounce: (t: number) => `translate(0 ${-46 * Math.abs(Math.sin(2 * Math.PI * t))})`,
  spin: (t: number) => `rotate(${360 * t})`,
  // Four shakes a round. With 16 frames, each shake gets four: middle, right, middle, left.
  shake: (t: number) => `translate(${18 * Math.sin(8 * Math.PI * t)} 0)`,
  swing: (t: number) => `rotate(${24 * Math.sin(2 * Math.PI * t)})`,
  grow: (t: number) => `scale(${1 + 0.22 * Math.sin(2 * Math.PI * t)})`,
  // Crosses from -90 to 90 and starts again on the left, while the other moves end where they
  // began.
  surf: (t: number) =>
    `translate(${-90 + 180 * t} ${16 * Math.sin(4 * Math.PI * t)}) rotate(${12 * Math.cos(4 * Math.PI * t)})`,
};

/** A GIF for the picker; its id is its title in lower case. */
export interface Loop {
  title: string;
  words: string;
  shape: keyof typeof SHAPES;
  move: keyof typeof MOVES;
  colors: readonly [string, string];
}

export const LOOPS: readonly Loop[] = [
  { title: "Stoked", words: "happy yes joy smile", shape: "stoked", move: "bounce", colors: ["#f5b95a", "#d9643a"] },
  { title: "Nope", words: "no never shake", shape: "stoked", move: "shake", colors: ["#6b7280", "#2c3038"] },
  { title: "Surf", words: "wave water board sea", shape: "longboard", move: "surf", colors: ["#5aaedb", "#1d5c78"] },
  { title: "Barrel", words: "wave water spin dizzy", shape: "barrel", move: "spin", colors: ["#8ccbd8", "#2b3a9e"] },
  { title: "Coffee", words: "tea flask morning tired", shape: "flask", move: "swing", colors: ["#c9a23f", "#5a3a12"] },
  { title: "Wow", words: "big surprise amazing", shape: "stoked", move: "grow", colors: ["#e0568f", "#5a3a9e"] },
  { title: "Go", words: "run hurry board late", shape: "longboard", move: "swing", colors: ["#8bd85a", "#2a9e4a"] },
  { title: "Cheers", words: "thanks party flask", shape: "flask", move: "bounce", colors: ["#e07a5a", "#a83232"] },
];

/**
 * Turns "Evening at the harbour" into `evening-at-the-harbour`. Titles have to stay distinct after
 * this, because the result names a file.
 */
export const idOf = ({ title }: { title: string }): string => title.toLowerCase().replaceAll(" ", "-");

function framesOf({ title, shape, move, colors: [from, to] }: Loop): Sharp[] {
  const { width, height } = LOOP_SIZE;
  // Time runs from 0 to 15/16 and never reaches 1, which for most moves would show the first frame
  // twice in a row.
  return Array.from({ length: FRAMES }, (_, frame) =>
    sharp(
      Buffer.from(`<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="-180 -135 360 270">
        <linearGradient id="g" x2="1" y2="1"><stop stop-color="${from}"/><stop offset="1" stop-color="${to}"/></linearGradient>
        <path d="M-180-135h360v270h-360z" fill="url(#g)"/>
        <g transform="translate(0 -12) ${MOVES[move](frame / FRAMES)}">${SHAPES[shape]}</g>
        <g fill="#fff" transform="translate(0 104)">${drawWord(title, 0.5)}</g></svg>`),
    ),
  );
}

/** A loop as a GIF file. */
export async function encodeGif(loop: Loop): Promise<Uint8Array<ArrayBuffer>> {
  // Frames are rendered at the same time, but Promise.all keeps their order for the join.
  const frames = await Promise.all(framesOf(loop).map((frame) => frame.png().toBuffer()));
  const gif = sharp(frames, { join: { animated: true } }).gif({ delay: frames.map(() => 60), effort: 1 });
  return new Uint8Array(await gif.toBuffer());
}

/**
 * The height equals that of the scene, because panning crops the width and leaves the height
 * alone.
 */
export const VIDEOS = [
  {
    title: "Evening at the harbour",
    width: 640,
    height: 360,
    scene: {
      seed: 61,
      width: 1000,
      height: 360,
      sky: ["#1f2a52", "#7a5a8f", "#f0a07a"],
      clouds: "#ffc7a8",
      sun: { x: 0.6, y: 0.5, color: "#ffe0b8" },
      water: ["#b8766f", "#1b2444", "#ffdcb0"],
    } satisfies Scene,
  },
] as const;

/** Returns the frames of a video that pans across a wide scene. */
export async function pan(scene: Scene, width: number, frames = 60): Promise<Sharp[]> {
  // The scene is rendered once to raw pixels, which the frames share, instead of once per frame.
  const { data, info } = await sharp(Buffer.from(drawScene(scene)))
    .removeAlpha()
    .raw()
    .toBuffer({ resolveWithObject: true });
  const { width: whole, height, channels } = info;
  return Array.from({ length: frames }, (_, frame) => {
    // Moves the window from the left edge to the right one: for a scene of 1000, a width of 640
    // and 60 frames, `left` goes from 0 to 360 and is 183 at frame 30. It needs at least two
    // frames, since one would divide zero by zero, and a width no greater than the scene's.
    const left = Math.round(((whole - width) * frame) / (frames - 1));
    return sharp(data, { raw: { width: whole, height, channels } }).extract({ left, top: 0, width, height });
  });
}

/** Stores the GIFs and videos as media files. */
export function storeVideos(): void {
  // The frames are handed over as functions, which leaves it to storeVideo when they are drawn.
  for (const loop of LOOPS) storeVideo(`gifs/${idOf(loop)}.webm`, async () => framesOf(loop), FRAMES);
  for (const video of VIDEOS) storeVideo(`films/${idOf(video)}.webm`, () => pan(video.scene, video.width), 12);
}
