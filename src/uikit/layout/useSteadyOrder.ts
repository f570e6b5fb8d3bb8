import { useEffect, useReducer, useRef } from "react";

/** From the pointer's last movement to its press. */
const AIM_MS = 700;
/** What changes so soon after a press may be its doing, and shows at once. */
const EFFECT_MS = 1000;

let lastMove = Number.NEGATIVE_INFINITY;
let lastPress = Number.NEGATIVE_INFINITY;
const notePress = ({ timeStamp }: Event) => {
  lastPress = timeStamp;
};
if (globalThis.window) {
  const options = { capture: true, passive: true };
  window.addEventListener(
    "pointermove",
    ({ pointerType, timeStamp }) => {
      if (pointerType === "mouse") lastMove = timeStamp;
    },
    options,
  );
  for (const type of ["pointerup", "keydown"]) window.addEventListener(type, notePress, options);
}

/** For how long somebody still aims at an entry of a list that is marked with `data-steady`. */
function getRestOfAim(): number {
  const now = performance.now();
  const rest = lastMove + AIM_MS - now;
  return rest > 0 && now - lastPress > EFFECT_MS && document.querySelector("[data-steady]:hover") ? rest : 0;
}

/**
 * Keeps a list's entries in place while somebody aims at one: a message that arrives just then would push another
 * conversation under the pointer, and what is written next would reach the wrong person. Mark the list with `data-steady`.
 */
export function useSteadyOrder<Entry>(entries: readonly Entry[], getId?: (entry: Entry) => string): readonly Entry[] {
  const shown = useRef(entries);
  const [, update] = useReducer((count: number) => count + 1, 0);
  // What comes behind them pushes nothing.
  const isSame = () =>
    entries.length >= shown.current.length &&
    shown.current.every((other, index) => {
      const entry = entries[index]!;
      return entry === other || (getId !== undefined && getId(entry) === getId(other));
    });
  const rest = entries === shown.current ? 0 : getRestOfAim();
  const isHeld = rest > 0 && !isSame();
  useEffect(() => {
    if (!isHeld) {
      shown.current = entries;
      return;
    }
    const timer = setTimeout(update, rest);
    return () => clearTimeout(timer);
  });
  return isHeld ? shown.current : entries;
}
