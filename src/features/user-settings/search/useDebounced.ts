import { startTransition, useEffect, useState } from "react";

/** The text once nobody has typed for so long; an empty one at once. */
export function useDebounced(text: string, milliseconds: number): string {
  const [settled, setSettled] = useState(text);
  useEffect(() => {
    const timer = setTimeout(() => startTransition(() => setSettled(text)), milliseconds);
    return () => clearTimeout(timer);
  }, [text, milliseconds]);
  return text && settled;
}
