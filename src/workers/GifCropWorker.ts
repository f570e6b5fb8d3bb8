import { cropGif } from "./cropGif";
import { type GifCropAnswer, GifCropMessageType, type GifCropRequest } from "./gifCropProtocol";

self.onmessage = ({ data }: MessageEvent<GifCropRequest>) => {
  try {
    const result = cropGif(data.gif, data);
    self.postMessage({ type: GifCropMessageType.RESULT, result } satisfies GifCropAnswer, {
      transfer: [result.buffer],
    });
  } catch (error) {
    self.postMessage({ type: GifCropMessageType.ERROR, error: (error as Error).message } satisfies GifCropAnswer);
  }
};
