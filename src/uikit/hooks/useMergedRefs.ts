import { type Ref, type RefCallback, useCallback } from "react";

function assignRef<T>(ref: Ref<T> | undefined, value: T): () => void {
  if (typeof ref === "function") return ref(value) ?? (() => ref(null));
  if (ref) ref.current = value;
  return () => {
    if (ref) ref.current = null;
  };
}

export function useMergedRefs<T>(first: Ref<T> | undefined, second: Ref<T> | undefined): RefCallback<T> {
  return useCallback(
    (value: T) => {
      const stopFirst = assignRef(first, value);
      const stopSecond = assignRef(second, value);
      return () => {
        stopFirst();
        stopSecond();
      };
    },
    [first, second],
  );
}
