import { clamp } from "@/core/util/clamp";
import type { CropRegion } from "@/workers/gifCropProtocol";
import type { CropAssetConfig } from "./cropAssets";

export interface Size {
  width: number;
  height: number;
}

/** How a picture lies behind the frame. Lengths are pixels of the picture, so they don't depend on the window. */
export interface Crop {
  /** From the frame's centre to the picture's, along the screen's axes. */
  x: number;
  y: number;
  zoom: number;
  /** Clockwise degrees, in quarter turns. */
  rotation: number;
  /** The frame's height, relative to the height that the `aspectRatio` gives it. */
  heightRatio: number;
}

export const INITIAL_CROP: Crop = { x: 0, y: 0, zoom: 1, rotation: 0, heightRatio: 1 };
export const MAX_ZOOM = 3;

export const turnSize = ({ width, height }: Size, rotation: number): Size =>
  rotation % 180 ? { width: height, height: width } : { width, height };

/** Returns the size of the frame, in pixels of the turned picture. */
export function getFrame(picture: Size, crop: Crop, { aspectRatio }: CropAssetConfig): Size {
  const turned = turnSize(picture, crop.rotation);
  const aspect = aspectRatio / crop.heightRatio;
  const width = Math.min(turned.width, turned.height * aspect) / crop.zoom;
  return { width, height: width / aspect };
}

/** Returns the nearest crop with an allowed zoom whose frame lies wholly on the picture. */
export function constrainCrop(picture: Size, wanted: Crop, config: CropAssetConfig): Crop {
  const crop = { ...wanted, zoom: clamp(wanted.zoom, 1, MAX_ZOOM) };
  const turned = turnSize(picture, crop.rotation);
  const frame = getFrame(picture, crop, config);
  const limit = (value: number, room: number) => (room > 1e-6 ? clamp(value, -room / 2, room / 2) : 0);
  return { ...crop, x: limit(crop.x, turned.width - frame.width), y: limit(crop.y, turned.height - frame.height) };
}

/** Turns the picture clockwise by 90° about the frame's centre. */
export const rotateCrop = (crop: Crop): Crop => ({
  ...crop,
  rotation: (crop.rotation + 90) % 360,
  x: -crop.y,
  y: crop.x,
});

/** Returns the framed rectangle of the unturned picture, and the size of the result, which is never scaled up. */
export function computeCropRegion(picture: Size, crop: Crop, config: CropAssetConfig): CropRegion {
  let unturned = crop;
  while (unturned.rotation) unturned = rotateCrop(unturned);
  const frame = getFrame(picture, crop, config);
  const source = turnSize(frame, crop.rotation);
  const scale = Math.min(config.maxWidth / frame.width, config.maxHeight / frame.height, 1);
  const whole = (length: number) => Math.max(1, Math.floor(length + 1e-6));
  const [x, width] = snap((picture.width - source.width) / 2 - unturned.x, whole(source.width), picture.width);
  const [y, height] = snap((picture.height - source.height) / 2 - unturned.y, whole(source.height), picture.height);
  const output =
    scale === 1
      ? turnSize({ width, height }, crop.rotation)
      : { width: frame.width * scale, height: frame.height * scale };
  return {
    x,
    y,
    width,
    height,
    imageRotation: crop.rotation,
    resizeWidth: Math.min(config.maxWidth, whole(output.width)),
    resizeHeight: Math.min(config.maxHeight, whole(output.height)),
  };
}

/** Rounds a crop along one axis. A crop that would leave out only a pixel or two takes the whole length instead. */
function snap(start: number, length: number, total: number): [start: number, length: number] {
  return total - length <= 2 ? [0, total] : [clamp(Math.round(start), 0, total - length), length];
}
