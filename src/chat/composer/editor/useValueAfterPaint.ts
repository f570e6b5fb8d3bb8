import { compareShallow, reaction, untracked } from "mobx";
import { useLayoutEffect, useReducer, useRef } from "react";
import { flushSync } from "react-dom";
import { afterPaint } from "@/uikit/util/afterPaint";

/**
 * Observes a value that may change with every key press. If `canWait` returns true, the component is rendered only
 * after the typed character is painted. The returned function renders it at once. Both arguments must be stable.
 */
export function useValueAfterPaint<Value>(
  read: () => Value,
  canWait: (shown: Value, next: Value) => boolean,
): [value: Value, catchUp: () => void] {
  const [, redraw] = useReducer((count: number) => count + 1, 0);
  const value = untracked(read);
  const shown = useRef(value);
  useLayoutEffect(() => {
    shown.current = value;
  });

  useLayoutEffect(() => {
    let cancel: (() => void) | undefined;
    function follow(next: Value) {
      if (compareShallow(shown.current, next)) return;
      if (!canWait(shown.current, next)) return redraw();
      cancel ??= afterPaint(() => {
        cancel = undefined;
        redraw();
      });
    }
    const dispose = reaction(read, follow, { fireImmediately: true });
    return () => {
      dispose();
      cancel?.();
    };
  }, [read, canWait]);

  return [value, () => compareShallow(shown.current, untracked(read)) || flushSync(redraw)];
}
