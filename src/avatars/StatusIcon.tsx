import { useLingui } from "@lingui/react/macro";
import type { StatusType } from "@/core/api/constants";
import { getStatusLabel } from "@/core/api/getStatusLabel";
import { classes } from "@/uikit/styles/classes";
import styles from "./StatusIcon.module.css";

// Each status has its own shape, for users who can't tell the colours apart. The paths are for a view box of 24 × 24.
const DISC = "M12 0a12 12 0 1 1 0 24a12 12 0 1 1 0-24Z";
const SHAPES = {
  online: DISC,
  idle: "M12.73 0.02A12 12 0 1 1 0.02 12.73A9 9 0 0 0 12.73 0.02Z",
  dnd: `${DISC}M6 9a3 3 0 0 0 0 6h12a3 3 0 0 0 0-6Z`,
  offline: `${DISC}M12 6a6 6 0 1 0 0 12a6 6 0 1 0 0-12Z`,
};

interface StatusIconProps {
  status: StatusType;
  size?: number;
  className?: string;
}

export function StatusIcon({ status, size = 12, className }: StatusIconProps) {
  const { i18n } = useLingui();
  const drawn = status === "invisible" ? "offline" : status;
  return (
    <svg
      width={size}
      height={size}
      viewBox="0 0 24 24"
      role="img"
      aria-label={getStatusLabel(i18n, status)}
      className={classes(styles[drawn], className)}
    >
      <path d={SHAPES[drawn]} fill="currentColor" fillRule="evenodd" />
    </svg>
  );
}
