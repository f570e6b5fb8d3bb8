// Draws landscapes as SVG: a sky with clouds, perhaps a sun, and water or hills.

import { LETTERS } from "./letters.ts";

/** A seeded random sequence from 0 to 1, so that an image is the same every time. */
export function createRandom(seed: number): () => number {
  // A state of zero would stay zero for good under the shifts below. Adding 1 keeps seed 0 away
  // from it.
  let state = (seed + 1) * 2_654_435_761;
  return () => {
    // Bit operators give signed numbers in JavaScript; `>>> 0` makes the result unsigned again, so
    // the division below can't turn negative.
    state = (state ^ (state << 13)) >>> 0;
    state = (state ^ (state >>> 17)) >>> 0;
    state = (state ^ (state << 5)) >>> 0;
    return state / 2 ** 32;
  };
}

/**
 * Only the seed, the size and the sky are required. A part that is left out is not drawn, and
 * leaving out the water also moves the hills up.
 */
export interface Scene {
  seed: number;
  width: number;
  height: number;
  /** Colours from the top to the horizon. */
  sky: readonly string[];
  /**
   * Needs the form "#rrggbb", because `texture` cuts the channels out by position. The same holds
   * for the last water colour.
   */
  clouds?: string;
  /** `x` and `y` from 0 to 1. */
  sun?: { x: number; y: number; color: string };
  /** Colours of the water at the horizon and near the viewer, and of the light on it. */
  water?: readonly [string, string, string];
  /** The colour of each hill, from the farthest to the nearest. */
  hills?: readonly string[];
}

/**
 * Spreads the stops evenly: three colours sit at 0, 0.5 and 1. At least two are needed, as one
 * would divide zero by zero.
 */
const gradient = (id: string, colors: readonly string[]) =>
  `<linearGradient id="${id}" x1="0" y1="0" x2="0.1" y2="1">${colors
    .map((color, index) => `<stop offset="${index / (colors.length - 1)}" stop-color="${color}"/>`)
    .join("")}</linearGradient>`;

/** Returns an SVG filter that draws noise. Stretched into bands, the noise looks like clouds or ripples. */
const texture = (id: string, seed: number, frequency: string, octaves: number, color: string, slope: number) => {
  // The matrix paints this one colour everywhere and turns the red channel of the noise into
  // opacity: `slope` * (red - 0.5). With a slope of 3, noise of 0.6 is 30 % opaque and anything up
  // to 0.5 is invisible, which leaves gaps between the clouds.
  const [r, g, b] = [1, 3, 5].map((at) => Number.parseInt(color.slice(at, at + 2), 16) / 255);
  return `<filter id="${id}" x="0" y="0" width="1" height="1" color-interpolation-filters="sRGB">
    <feTurbulence type="fractalNoise" baseFrequency="${frequency}" numOctaves="${octaves}" seed="${seed}"/>
    <feColorMatrix values="0 0 0 0 ${r} 0 0 0 0 ${g} 0 0 0 0 ${b} ${slope} 0 0 0 ${-slope * 0.5}"/></filter>`;
};

function hill(random: () => number, width: number, height: number, top: number, roughness: number): string {
  const step = width / 6;
  let y = top + (random() - 0.5) * roughness;
  // Starts one step left of the image and nine units below it, so that the side and bottom edges
  // of the shape stay out of sight.
  let path = `M${-step} ${height + 9}V${y}`;
  for (let x = 0; x <= width + step; x += step) {
    const next = top + (random() - 0.5) * roughness;
    // Both control points lie halfway across, one at the old height and one at the new. The curve
    // is level at each joint, so the pieces meet without a corner.
    path += `C${x - step / 2} ${y} ${x - step / 2} ${next} ${x} ${next}`;
    y = next;
  }
  return `${path}V${height + 9}Z`;
}

export function drawScene({ seed, width, height, sky, clouds, sun, water, hills = [] }: Scene): string {
  const random = createRandom(seed);
  // A sky of three or more colours takes 62 % of the height, a shorter one half: 558 of 900, or
  // 400 of 800.
  const horizon = Math.round(height * (sky.length > 2 ? 0.62 : 0.5));
  const ground = height - horizon;
  const parts = [`<path fill="url(#sky)" d="M0 0h${width}v${height}H0z"/>`];
  if (clouds) parts.push(`<rect width="${width}" height="${horizon}" filter="url(#clouds)" mask="url(#high)"/>`);
  if (sun) {
    const [x, y] = [sun.x * width, sun.y * height];
    parts.push(`<circle cx="${x}" cy="${y}" r="${height * 0.5}" fill="url(#glow)"/>`);
    parts.push(`<circle cx="${x}" cy="${y}" r="${height * 0.028}" fill="#fff" opacity=".9"/>`);
  }
  if (water) {
    parts.push(`<path fill="url(#water)" d="M0 ${horizon}h${width}v${ground}H0z"/>`);
    parts.push(`<rect y="${horizon}" width="${width}" height="${ground}" filter="url(#ripples)" opacity=".5"/>`);
    // The light on the water lies below the sun, or in the middle without one.
    const x = (sun?.x ?? 0.5) * width;
    for (let stroke = 0; stroke < 160; stroke++) {
      // The power pulls strokes towards the horizon: 0.5 becomes about 0.33. Strokes nearer to the
      // viewer are longer and thicker and spread wider.
      const near = random() ** 1.6;
      // The sum of two random numbers gathers around the middle, so the path of light is dense at
      // its centre and thin at its sides.
      const left = x + (random() + random() - 1) * width * (0.05 + 0.22 * near);
      const size = `stroke-width="${height * (0.001 + 0.005 * near)}" opacity="${0.15 + 0.5 * random()}"`;
      parts.push(`<path d="M${left} ${horizon + 2 + ground * near}h${width * 0.05 * near * random()}" ${size}/>`);
    }
  }
  // Hills begin low in front of the water, or just below the horizon if there is none. With a
  // height of 900, no water and two hills, the tops lie around 576 and 705.6.
  const first = horizon + (water ? 0.72 * ground : height * 0.02);
  hills.forEach((color, index) => {
    const top = first + ((height - first) / hills.length) * index * 0.8;
    const path = hill(random, width, height, top, height * (0.07 + 0.05 * index));
    parts.push(`<path fill="${color}" stroke="none" d="${path}"/>`);
  });
  // The stroke colour is set on the whole image for the light on the water. The group sets the
  // stroke width to 0, so only the strokes that bring their own width show it. The grain is laid
  // over everything last.
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}"
    stroke="${water?.[2] ?? "none"}" stroke-linecap="round"><defs>
    ${gradient("sky", sky)}${water ? gradient("water", water.slice(0, 2)) : ""}
    <radialGradient id="glow"><stop offset="0" stop-color="${sun?.color}"/>
      <stop offset=".18" stop-color="${sun?.color}" stop-opacity=".45"/>
      <stop offset="1" stop-color="${sun?.color}" stop-opacity="0"/></radialGradient>
    <linearGradient id="fade" x2="0" y2="1"><stop offset=".1" stop-color="#fff"/><stop offset=".95"/></linearGradient>
    <mask id="high"><rect width="${width}" height="${horizon}" fill="url(#fade)" stroke="none"/></mask>
    ${clouds ? texture("clouds", seed, `${1.6 / width} ${9 / height}`, 5, clouds, 3) : ""}
    ${water ? texture("ripples", seed + 1, `${7 / width} ${90 / height}`, 3, water[2], 2.4) : ""}
    ${texture("grain", seed, "0.8", 1, "#808080", 0.35)}</defs>
    <g stroke-width="0">${parts.join("")}</g>
    <rect width="100%" height="100%" stroke="none" filter="url(#grain)"/></svg>`;
}

/** Draws a word in capital letters, centred on the origin. */
export function drawWord(word: string, scale: number): string {
  // Characters without a shape in `LETTERS` are dropped and take up no room.
  const letters = [...word.toUpperCase()].map((letter) => LETTERS[letter]).filter((letter) => letter !== undefined);
  // Starts half the total width left of the origin: letters 60 and 50 wide begin at -55 and 5.
  let x = -letters.reduce((sum, [width]) => sum + width, 0) / 2;
  const shapes = letters.map(([width, path]) => {
    const shape = `<path transform="translate(${x} -35)" d="${path}"/>`;
    x += width;
    return shape;
  });
  // The negative vertical scale turns the letters over, because their paths count upwards while
  // SVG counts downwards.
  return `<g transform="scale(${scale} ${-scale})">${shapes.join("")}</g>`;
}

/** One or two letters on a gradient, for users and guilds without a photo. */
export const drawLetters = (text: string, [from, to]: readonly [string, string]): string =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="512" height="512" viewBox="-128 -128 256 256" fill="#fff">
    <linearGradient id="g" x2="1" y2="1"><stop stop-color="${from}"/><stop offset="1" stop-color="${to}"/></linearGradient>
    <path d="M-128-128h256v256h-256z" fill="url(#g)"/>${drawWord(text, text.length > 1 ? 0.95 : 1.3)}</svg>`;
