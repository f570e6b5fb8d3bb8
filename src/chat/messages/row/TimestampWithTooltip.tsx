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

let hoveredTime: HTMLTimeElement | null = null;
let timer: ReturnType<typeof setTimeout> | undefined;

function handleEnter({ pointerType, currentTarget }: PointerEvent<HTMLTimeElement>): void {
  if (pointerType === "touch") return;
  clearTimeout(timer);
  hoveredTime = currentTarget;
  timer = setTimeout(() => {
    const text = formatFullDateTime(currentTarget.dateTime);
    TooltipStore.show({ id: TOOLTIP_ID, anchor: currentTarget, text, maxWidth: "none" });
  }, REST_MS);
}

function handleLeave(): void {
  clearTimeout(timer);
  hoveredTime = null;
  TooltipStore.hide(TOOLTIP_ID);
}

/** Hides the tooltip if the element is unmounted under the pointer. */
const watch = (time: HTMLTimeElement | null) => () => {
  if (time === hoveredTime) handleLeave();
};

/** A short time with the full date in a tooltip. Every row has one, so all share one timer and one tooltip. */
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
