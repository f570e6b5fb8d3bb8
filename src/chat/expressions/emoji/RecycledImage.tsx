import { type ComponentProps, useLayoutEffect, useRef } from "react";

/**
 * A decorative image whose element is kept when `src` changes, since thousands of dropped ones cause long garbage
 * collections. It is hidden while loading, or it would go on showing its last picture.
 */
export function RecycledImage(props: ComponentProps<"img">) {
  const image = useRef<HTMLImageElement>(null);
  const update = () => {
    image.current!.style.visibility = image.current!.complete ? "" : "hidden";
  };
  useLayoutEffect(update);
  return <img {...props} ref={image} alt="" draggable={false} onLoad={update} />;
}
