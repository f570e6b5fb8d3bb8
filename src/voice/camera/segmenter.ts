import type { SelfieSegmentation } from "@mediapipe/selfie_segmentation";

const FOLDER = "/node_modules/@mediapipe/selfie_segmentation/";
/** The runtime and its model, as files of our own build. */
const files = import.meta.glob<string>("/node_modules/@mediapipe/selfie_segmentation/selfie_segmentation*", {
  eager: true,
  exhaustive: true,
  query: "?url&no-inline",
  import: "default",
});
const locateFile = (name: string) => files[FOLDER + name] ?? name;

/** Draws a frame's mask: opaque where a person is. It is valid only during the call. */
type UseMask = (mask: CanvasImageSource) => void;

let loading: Promise<SelfieSegmentation> | undefined;
let queue: Promise<unknown> = Promise.resolve();

async function load(): Promise<SelfieSegmentation> {
  // It is a classic script, which defines a global.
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

/** One model serves preview and call, a frame at a time: the runtime can't start twice at once. */
export function segment(image: HTMLCanvasElement, useMask: UseMask): Promise<void> {
  const result = queue.then(async () => {
    // Without it the runtime shows an alert of its own.
    if (!loading && !document.createElement("canvas").getContext("webgl2")) throw new Error("WebGL is not supported");
    loading ??= load();
    const segmenter = await loading;
    segmenter.onResults(({ segmentationMask }) => useMask(segmentationMask));
    await segmenter.send({ image });
  });
  // The caller hears of the failure; the next one starts afresh.
  queue = result.catch(() => {
    loading = undefined;
  });
  return result;
}
