import { useLayoutEffect, useRef } from "react";

/** More new pictures than this in one frame mean that the list is scrolling fast or has jumped. */
const FLING_IMAGES = 27;
/**
 * After this many frames with few new pictures, the list is at rest. Frames are counted because they may be long on
 * slow devices.
 */
const REST_FRAMES = 4;
/** The most requests that start in one frame, those in view first. Starting one takes the browser 0.1 ms. */
const REQUESTS_A_FRAME = 36;

const loaded = new Set<string>();
const waiting = new Map<HTMLImageElement, string>();
let arrivals = 0;
let framesToRest = 0;
let isFrameRequested = false;

function reveal(image: HTMLImageElement, src: string): void {
  loaded.add(src);
  image.style.visibility = "";
}

function request(image: HTMLImageElement, src: string): void {
  image.onload = () => reveal(image, src);
  image.src = src;
  if (image.complete && image.naturalWidth > 0) reveal(image, src);
}

function requestAtRest(): void {
  framesToRest = arrivals > FLING_IMAGES ? REST_FRAMES : Math.max(0, framesToRest - 1);
  arrivals = 0;
  if (framesToRest === 0) {
    for (const [image, src] of [...waiting].slice(0, REQUESTS_A_FRAME)) {
      waiting.delete(image);
      request(image, src);
    }
  }
  isFrameRequested = framesToRest > 0 || waiting.size > 0;
  if (isFrameRequested) requestAnimationFrame(requestAtRest);
}

/**
 * A decorative image in a recycled row. During fast scrolling it requests no picture: thousands would be fetched
 * unseen, and their garbage collection blocks the page. Meanwhile it is hidden, because it still has the old picture.
 */
export function RecycledImage({ src, className }: { src: string; className?: string }) {
  const ref = useRef<HTMLImageElement>(null);
  useLayoutEffect(() => {
    const image = ref.current!;
    image.style.visibility = "hidden";
    // New elements request their pictures at once, for example when the list opens. Reused elements wait, because the
    // list is scrolling. While any of them wait, new elements wait, too.
    if (loaded.has(src) || !(isFrameRequested || image.hasAttribute("src"))) request(image, src);
    else {
      waiting.set(image, src);
      arrivals++;
      if (!isFrameRequested) requestAnimationFrame(requestAtRest);
      isFrameRequested = true;
    }
    return () => {
      waiting.delete(image);
      image.onload = null;
    };
  }, [src]);
  return <img ref={ref} alt="" draggable={false} className={className} />;
}
