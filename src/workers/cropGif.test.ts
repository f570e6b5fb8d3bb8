import { GifReader, GifWriter } from "omggif";
import { expect, test } from "vitest";
import { cropGif } from "./cropGif";

/** 3 × 2 pixels whose reds are 10 to 60; the second frame changes one pixel and is then cleared. */
function createGif() {
  const bytes = new Uint8Array(1000);
  const writer = new GifWriter(bytes, 3, 2, {
    loop: 0,
    palette: [0, 10, 20, 30, 40, 50, 60, 70].map((red) => red << 16),
  });
  writer.addFrame(0, 0, 3, 2, [1, 2, 3, 4, 5, 6], { delay: 7, disposal: 1 });
  writer.addFrame(2, 0, 1, 1, [7], { delay: 20, disposal: 2 });
  writer.addFrame(1, 1, 1, 1, [1], { delay: 5 });
  return bytes.slice(0, writer.end());
}

test("every frame is composed, cropped and rotated, and keeps its delay and transparency", () => {
  const region = { x: 1, y: 0, width: 2, height: 2, imageRotation: 90, resizeWidth: 2, resizeHeight: 2 };
  const reader = new GifReader(cropGif(createGif(), region));
  const frames = Array.from({ length: reader.numFrames() }, (_, index) => {
    const rgba = new Uint8Array(16);
    reader.decodeAndBlitFrameRGBA(index, rgba);
    return [reader.frameInfo(index).delay, [0, 4, 8, 12].map((at) => (rgba[at + 3] ? rgba[at] : null))];
  });
  expect(frames).toEqual([
    [7, [50, 20, 60, 30]],
    [20, [50, 20, 60, 70]],
    [5, [10, 20, 60, null]],
  ]);
  expect(reader.loopCount()).toBe(0);
});
