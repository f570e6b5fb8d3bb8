import { useLayoutEffect, useRef } from "react";

const REST_MS = 100;
const loaded = new Set<string>();

/**
 * A decorative image in a recycled row. A new picture is requested only once the row has stayed for a moment: a fling
 * would otherwise fetch thousands that nobody sees. Meanwhile it is hidden, or it would go on showing its last one.
 */
export function RecycledImage({ src, className }: { src: string; className?: string }) {
  const ref = useRef<HTMLImageElement>(null);
  useLayoutEffect(() => {
    const image = ref.current!;
    const reveal = () => {
      loaded.add(src);
      image.style.visibility = "";
    };
    const request = () => {
      image.onload = reveal;
      image.src = src;
      if (image.complete && image.naturalWidth > 0) reveal();
    };
    image.style.visibility = "hidden";
    const timer = !image.src || loaded.has(src) ? void request() : setTimeout(request, REST_MS);
    return () => {
      clearTimeout(timer);
      image.onload = null;
    };
  }, [src]);
  return <img ref={ref} alt="" draggable={false} className={className} />;
}
