import { useEffect, useReducer, useState } from "react";
import { Button, type ButtonProps } from "./Button";

const DELAY_MS = 1000;

/**
 * Takes a press only after a second in view, in the focused window, without one. For what a link from elsewhere opens: a
 * website could otherwise lead quick presses, meant for a game of its own, to "Authorize".
 */
export function DelayedButton({ onClick, ...props }: ButtonProps) {
  const [round, beginAnew] = useReducer((count: number) => count + 1, 0);
  const [readyRound, setReadyRound] = useState<number>();
  const isReady = readyRound === round;

  useEffect(() => {
    const timer = setTimeout(setReadyRound, DELAY_MS, round);
    window.addEventListener("focus", beginAnew);
    return () => {
      clearTimeout(timer);
      window.removeEventListener("focus", beginAnew);
    };
  }, [round]);

  return (
    <Button
      {...props}
      // Not `disabled`, which would take the focus away.
      aria-disabled={!isReady || undefined}
      onClick={(event) => {
        beginAnew();
        if (isReady) onClick?.(event);
      }}
    />
  );
}
