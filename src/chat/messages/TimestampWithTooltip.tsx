import type { ReactNode } from "react";
import { formatFullDateTime } from "@/core/DateUtils";
import { Tooltip } from "@/uikit/tooltip/Tooltip";

interface TimestampWithTooltipProps {
  /** Milliseconds since 1970. */
  time: number;
  className?: string;
  /** The time as it is shown. */
  children: ReactNode;
}

const REST_MS = 750;

/** A short time that tells the whole date to those who rest on it. */
export function TimestampWithTooltip({ time, className, children }: TimestampWithTooltipProps) {
  return (
    <Tooltip text={() => formatFullDateTime(time)} delay={REST_MS} maxWidth="none">
      <time dateTime={new Date(time).toISOString()} className={className}>
        {children}
      </time>
    </Tooltip>
  );
}
