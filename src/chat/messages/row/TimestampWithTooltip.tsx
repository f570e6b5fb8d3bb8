import type { PointerEvent, ReactNode } from "react";
import { formatFullDateTime } from "@/core/util/DateUtils";
import { TooltipStore } from "@/uikit/tooltip/TooltipStore";

interface TimestampWithTooltipProps {
  /** Milliseconds since 1970. */
  time: number;
  className?: string;
  /** The time as it is shown. */
  children: ReactNode;
}

const REST_MS = 750;
const TOOLTIP_ID = "timestamp";

let resting: HTMLTimeElement | null = null;
let timer: ReturnType<typeof setTimeout> | undefined;

function handleEnter({ pointerType, currentTarget }: PointerEvent<HTMLTimeElement>): void {
  if (pointerType === "touch") return;
  clearTimeout(timer);
  resting = currentTarget;
  timer = setTimeout(() => {
    const text = formatFullDateTime(currentTarget.dateTime);
    TooltipStore.show({ id: TOOLTIP_ID, anchor: currentTarget, text, maxWidth: "none" });
  }, REST_MS);
}

function handleLeave(): void {
  clearTimeout(timer);
  resting = null;
  TooltipStore.hide(TOOLTIP_ID);
}

/** A time may go from under the pointer. */
const watch = (time: HTMLTimeElement | null) => () => {
  if (time === resting) handleLeave();
};

/** A short time that tells the whole date to those who rest on it. Every row has one: they share all they need. */
export function TimestampWithTooltip({ time, className, children }: TimestampWithTooltipProps) {
  return (
    <time
      ref={watch}
      dateTime={new Date(time).toISOString()}
      aria-description={formatFullDateTime(time)}
      className={className}
      onPointerEnter={handleEnter}
      onPointerLeave={handleLeave}
    >
      {children}
    </time>
  );
}
