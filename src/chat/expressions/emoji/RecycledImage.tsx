import { useLayoutEffect, useRef } from "react";

/** More new pictures than this in one frame mean a fling or a jump. */
const FLING_IMAGES = 27;
/** Counted in frames: on a slow device a single frame of a fling outlasts any sensible delay. */
const REST_FRAMES = 4;
/** Asking for a picture takes the browser a tenth of a millisecond; those in view come first. */
const REQUESTS_A_FRAME = 36;

const loaded = new Set<string>();
const waiting = new Map<HTMLImageElement, string>();
let arrivals = 0;
let framesToRest = 0;
let isWatching = false;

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
  isWatching = framesToRest > 0 || waiting.size > 0;
  if (isWatching) requestAnimationFrame(requestAtRest);
}

/**
 * A decorative image in a recycled row. A fling requests no new pictures: it would fetch thousands that nobody sees,
 * and collecting them stalls the page. Meanwhile the image is hidden, or it would go on showing its last picture.
 */
export function RecycledImage({ src, className }: { src: string; className?: string }) {
  const ref = useRef<HTMLImageElement>(null);
  useLayoutEffect(() => {
    const image = ref.current!;
    image.style.visibility = "hidden";
    // A new element waits too while others do: the list is moving then.
    if (loaded.has(src) || !(isWatching || image.hasAttribute("src"))) request(image, src);
    else {
      waiting.set(image, src);
      arrivals++;
      if (!isWatching) requestAnimationFrame(requestAtRest);
      isWatching = true;
    }
    return () => {
      waiting.delete(image);
      image.onload = null;
    };
  }, [src]);
  return <img ref={ref} alt="" draggable={false} className={className} />;
}
