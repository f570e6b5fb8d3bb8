import { applyPalette, GIFEncoder, quantize } from "gifenc";
import { GifReader } from "omggif";
import type { CropRegion } from "./gifCropProtocol";

const RESTORE_BACKGROUND = 2;
const RESTORE_PREVIOUS = 3;
const PLAY_ONCE = -1;

/** Crops, rotates and scales every frame of a GIF. Its timing, looping and transparency are kept. */
export function cropGif(gif: Uint8Array, region: CropRegion): Uint8Array<ArrayBuffer> {
  const reader = new GifReader(gif);
  const screen = new Uint32Array(reader.width * reader.height);
  const sources = mapPixels(region, reader.width);
  const encoder = GIFEncoder();
  for (let index = 0; index < reader.numFrames(); index++) {
    // A frame holds only what differs from the screen before it.
    const { x, y, width, height, delay, disposal } = reader.frameInfo(index);
    const previous = disposal === RESTORE_PREVIOUS ? screen.slice() : null;
    reader.decodeAndBlitFrameRGBA(index, new Uint8Array(screen.buffer));
    const { indices, ...colors } = indexColors(sources.map((source) => screen[source]!));
    encoder.writeFrame(indices, region.resizeWidth, region.resizeHeight, {
      ...colors,
      delay: delay * 10,
      repeat: reader.loopCount() ?? PLAY_ONCE,
      dispose: RESTORE_BACKGROUND,
    });
    if (previous) screen.set(previous);
    if (disposal !== RESTORE_BACKGROUND) continue;
    for (let row = y; row < y + height; row++) screen.fill(0, row * reader.width + x, row * reader.width + x + width);
  }
  encoder.finish();
  return encoder.bytes();
}

/** Returns the index of the source pixel for each pixel of the result. */
function mapPixels({ x, y, width, height, imageRotation, resizeWidth, resizeHeight }: CropRegion, stride: number) {
  return new Uint32Array(resizeWidth * resizeHeight).map((_, index) => {
    let across = ((index % resizeWidth) + 0.5) / resizeWidth;
    let down = (Math.floor(index / resizeWidth) + 0.5) / resizeHeight;
    for (let turned = 0; turned < imageRotation; turned += 90) [across, down] = [down, 1 - across];
    return (y + Math.floor(down * height)) * stride + x + Math.floor(across * width);
  });
}

/** Returns a palette and each pixel's index in it. Colours stay exact if they fit in the palette, as they mostly do. */
function indexColors(pixels: Uint32Array) {
  const transparent = pixels.includes(0);
  const places = new Map<number, number>(transparent ? [[0, 0]] : []);
  const indices = new Uint8Array(pixels.length);
  for (let index = 0; index < pixels.length && places.size <= 256; index++) {
    const pixel = pixels[index]!;
    if (!places.has(pixel)) places.set(pixel, places.size);
    indices[index] = places.get(pixel)!;
  }
  if (places.size <= 256) {
    const palette = [...places.keys()].map((pixel) => [pixel & 255, (pixel >> 8) & 255, (pixel >> 16) & 255]);
    return { indices, palette, transparent, transparentIndex: 0 };
  }
  const rgba = new Uint8Array(pixels.buffer);
  const palette = quantize(rgba, 255);
  const nearest = applyPalette(rgba, palette).map((place, index) => (pixels[index] ? place + 1 : 0));
  return { indices: nearest, palette: [[0, 0, 0], ...palette], transparent, transparentIndex: 0 };
}
