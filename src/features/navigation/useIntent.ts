import { useState } from "react";

/** Returns whether a row has been hovered or focused, and handlers to detect it. Hover buttons are drawn only then. */
export function useIntent() {
  const [hasIntent, setHasIntent] = useState(false);
  const note = () => setHasIntent(true);
  return [hasIntent, { onPointerEnter: note, onFocus: note }] as const;
}
