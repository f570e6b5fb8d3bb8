import { useState } from "react";

/** Whether a row has been pointed at or focused: only then are its hover buttons worth drawing. */
export function useIntent() {
  const [hasIntent, setHasIntent] = useState(false);
  const note = () => setHasIntent(true);
  return [hasIntent, { onPointerEnter: note, onFocus: note }] as const;
}
