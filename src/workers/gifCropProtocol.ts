export const GifCropMessageType = { REQUEST: 0, RESULT: 1, ERROR: 2 } as const;

/** A rectangle of the source in whole pixels, its clockwise rotation in degrees, and its size after that. */
export interface CropRegion {
  x: number;
  y: number;
  width: number;
  height: number;
  imageRotation: number;
  resizeWidth: number;
  resizeHeight: number;
}

export interface GifCropRequest extends CropRegion {
  type: typeof GifCropMessageType.REQUEST;
  gif: Uint8Array;
}

export type GifCropAnswer =
  | { type: typeof GifCropMessageType.RESULT; result?: Uint8Array<ArrayBuffer> }
  | { type: typeof GifCropMessageType.ERROR; error?: string };
