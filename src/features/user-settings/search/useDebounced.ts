import { startTransition, useEffect, useState } from "react";

/** Returns the text after a pause in typing, but an empty text at once. */
export function useDebounced(text: string, milliseconds: number): string {
  const [settled, setSettled] = useState(text);
  useEffect(() => {
    const timer = setTimeout(() => startTransition(() => setSettled(text)), milliseconds);
    return () => clearTimeout(timer);
  }, [text, milliseconds]);
  return text && settled;
}
