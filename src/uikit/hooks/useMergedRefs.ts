import { type Ref, type RefCallback, useCallback } from "react";

function feed<T>(ref: Ref<T> | undefined, value: T): () => void {
  if (typeof ref === "function") return ref(value) ?? (() => ref(null));
  if (ref) ref.current = value;
  return () => {
    if (ref) ref.current = null;
  };
}

/** Merges two refs into one. */
export function useMergedRefs<T>(first: Ref<T> | undefined, second: Ref<T> | undefined): RefCallback<T> {
  return useCallback(
    (value: T) => {
      const stopFirst = feed(first, value);
      const stopSecond = feed(second, value);
      return () => {
        stopFirst();
        stopSecond();
      };
    },
    [first, second],
  );
}
