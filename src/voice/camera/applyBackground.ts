import { hidesCanvas } from "@/core/util/canvasToBlob";
import { Logger } from "@/core/util/Logger";
import TimerWorker from "@/workers/TimerWorker?worker";
import type { Capture } from "../devices/capture";
import { BackgroundImageDB } from "./BackgroundImageDB";
import { segment } from "./segmenter";

const log = new Logger("CameraBackground");

/** The blur is drawn this many times smaller: that is cheap, and enlarging it blurs even without canvas filters. */
const BLUR_SCALE = 10;
const BLUR_RADIUS = 20;

type Picture = HTMLImageElement | HTMLVideoElement;

/** Puts the person in front of a blur or of one of the user's pictures. Resolves once the first frame is drawn. */
export async function applyBackground(
  source: MediaStreamTrack,
  backgroundId: string,
  frameRate: number,
  cancelled: AbortSignal,
): Promise<Capture> {
  if (hidesCanvas()) throw new Error("The browser would send noise instead of the picture");
  // If the track is stopped before the first frame, `playVideo` never resolves, so `cancelled` also ends the wait.
  const camera = await Promise.race([
    playVideo({ srcObject: new MediaStream([source]) }),
    new Promise<never>((_, reject) => cancelled.addEventListener("abort", () => reject(cancelled.reason))),
  ]);
  const picture = backgroundId === "blur" ? null : await loadPicture(backgroundId);
  const { videoWidth: width, videoHeight: height } = camera;
  const [frame, output] = [createContext(width, height), createContext(width, height)];
  const small = createContext(Math.ceil(width / BLUR_SCALE), Math.ceil(height / BLUR_SCALE));
  small.filter = `blur(${BLUR_RADIUS / BLUR_SCALE}px)`;

  function compose(mask: CanvasImageSource): void {
    output.globalCompositeOperation = "copy";
    output.drawImage(mask, 0, 0, width, height);
    output.globalCompositeOperation = "source-in";
    output.drawImage(frame.canvas, 0, 0);
    output.globalCompositeOperation = "destination-over";
    if (picture) drawCovering(output, picture);
    else {
      small.drawImage(frame.canvas, 0, 0, small.canvas.width, small.canvas.height);
      output.drawImage(small.canvas, 0, 0, width, height);
    }
    // Makes a picture's transparent parts black.
    output.fillRect(0, 0, width, height);
  }

  // In a hidden tab, animation frames stop, and the page's own timers run only once a second.
  const timer = new TimerWorker();
  // Fails here if its script can't be loaded. Otherwise the others would see only the first frame.
  await new Promise((resolve, reject) => {
    Object.assign(timer, { onmessage: resolve, onerror: reject }).postMessage(0);
  });
  let isStopped = false;
  async function drawFrame(): Promise<void> {
    const start = performance.now();
    drawCovering(frame, camera);
    await segment(frame.canvas, compose);
    const spent = performance.now() - start;
    // After a slow frame, it waits as long as that frame took.
    timer.postMessage(Math.max(1000 / frameRate - spent, Math.min(spent, 200)));
  }
  const drawNextFrame = () =>
    drawFrame().catch((error) => {
      log.error("The background effect stopped", error);
      if (!isStopped) source.dispatchEvent(new Event("ended"));
    });
  timer.onmessage = drawNextFrame;

  const track = output.canvas.captureStream().getVideoTracks()[0]!;
  function stop(): void {
    isStopped = true;
    timer.terminate();
    source.stop();
    track.stop();
    camera.srcObject = null;
    if (picture instanceof HTMLVideoElement) picture.pause();
    if (picture) URL.revokeObjectURL(picture.src);
  }

  await drawFrame().catch((error) => {
    stop();
    throw error;
  });
  return { track, source, stop };
}

const createContext = (width: number, height: number) =>
  Object.assign(document.createElement("canvas"), { width, height }).getContext("2d")!;

async function playVideo(source: Partial<Pick<HTMLVideoElement, "src" | "srcObject">>): Promise<HTMLVideoElement> {
  const video = Object.assign(document.createElement("video"), { muted: true, loop: true, playsInline: true }, source);
  await video.play();
  return video;
}

async function loadPicture(id: string): Promise<Picture> {
  const blob = await BackgroundImageDB.get(id);
  if (!blob) throw new Error("The background's file is gone");
  const src = URL.createObjectURL(blob);
  if (blob.type.startsWith("video/")) return playVideo({ src });
  const image = Object.assign(new Image(), { src });
  await image.decode();
  return image;
}

/** Fills the canvas, cropping what doesn't fit. */
function drawCovering(context: CanvasRenderingContext2D, picture: Picture): void {
  const { width, height } = context.canvas;
  const [ownWidth, ownHeight] =
    picture instanceof HTMLVideoElement
      ? [picture.videoWidth, picture.videoHeight]
      : [picture.naturalWidth, picture.naturalHeight];
  const scale = Math.max(width / ownWidth, height / ownHeight);
  const [drawnWidth, drawnHeight] = [ownWidth * scale, ownHeight * scale];
  context.drawImage(picture, (width - drawnWidth) / 2, (height - drawnHeight) / 2, drawnWidth, drawnHeight);
}
