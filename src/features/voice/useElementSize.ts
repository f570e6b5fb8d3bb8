import { useLayoutEffect, useRef, useState } from "react";

/** Returns a `ref` and the size of its element, measured before the first paint and at each resize. */
export function useElementSize<Target extends HTMLElement>() {
  const ref = useRef<Target>(null);
  const [size, setSize] = useState({ width: 0, height: 0 });
  useLayoutEffect(() => {
    const element = ref.current;
    if (!element) return;
    function measure({ clientWidth: width, clientHeight: height }: Target) {
      setSize((known) => (known.width === width && known.height === height ? known : { width, height }));
    }
    const resizes = new ResizeObserver(() => measure(element));
    resizes.observe(element);
    measure(element);
    return () => resizes.disconnect();
  }, []);
  return [ref, size] as const;
}
