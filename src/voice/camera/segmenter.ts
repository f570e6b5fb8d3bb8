import type { SelfieSegmentation } from "@mediapipe/selfie_segmentation";

const FOLDER = "/node_modules/@mediapipe/selfie_segmentation/";
/** The addresses of the runtime and its model, which are part of the build. */
const files = import.meta.glob<string>("/node_modules/@mediapipe/selfie_segmentation/selfie_segmentation*", {
  eager: true,
  exhaustive: true,
  query: "?url&no-inline",
  import: "default",
});
const locateFile = (name: string) => files[FOLDER + name] ?? name;

/** Draws a frame's mask, which is opaque where a person is. The mask is valid only until this function returns. */
type UseMask = (mask: CanvasImageSource) => void;

let loading: Promise<SelfieSegmentation> | undefined;
let queue: Promise<unknown> = Promise.resolve();

async function load(): Promise<SelfieSegmentation> {
  // The runtime can't be imported: it is a classic script that defines a global.
  await new Promise((resolve, reject) => {
    const src = locateFile("selfie_segmentation.js");
    document.head.append(Object.assign(document.createElement("script"), { src, onload: resolve, onerror: reject }));
  });
  const Segmentation = Reflect.get(window, "SelfieSegmentation") as typeof SelfieSegmentation;
  const segmenter = new Segmentation({ locateFile });
  segmenter.setOptions({ modelSelection: 1 });
  await segmenter.initialize();
  return segmenter;
}

/** Finds the person in an image. Preview and call share one model, as the runtime can't be started twice at once. */
export function segment(image: HTMLCanvasElement, useMask: UseMask): Promise<void> {
  const result = queue.then(async () => {
    // Without WebGL, the runtime would show its own alert.
    if (!loading && !document.createElement("canvas").getContext("webgl2")) throw new Error("WebGL is not supported");
    loading ??= load();
    const segmenter = await loading;
    segmenter.onResults(({ segmentationMask }) => useMask(segmentationMask));
    await segmenter.send({ image });
  });
  // The caller gets the error from `result`. The next frame loads the model again.
  queue = result.catch(() => {
    loading = undefined;
  });
  return result;
}
