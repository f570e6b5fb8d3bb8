import { useLingui } from "@lingui/react/macro";
import type { StatusType } from "@/core/api/constants";
import { getStatusLabel } from "@/core/api/getStatusLabel";
import { classes } from "@/uikit/styles/classes";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import styles from "./StatusBadge.module.css";
import { StatusIcon } from "./StatusIcon";
import type { BadgeGeometry, BadgeShape } from "./statusBadgeGeometry";

interface StatusBadgeProps {
  geometry: BadgeGeometry;
  shape: BadgeShape;
  status: StatusType;
  disableTooltip?: boolean;
}

/** The badge in the corner of an avatar: the user's status, a phone, or the typing dots. */
export function StatusBadge({ geometry, shape, status, disableTooltip }: StatusBadgeProps) {
  const { t, i18n } = useLingui();
  const { width, height, right, bottom } = geometry;
  const drawn = status === "invisible" ? "offline" : status;
  const isTyping = shape === "typing";
  return (
    <Tooltip text={isTyping || disableTooltip ? "" : () => getStatusLabel(i18n, status)}>
      <span
        className={classes(styles.badge, isTyping && styles.typing, isTyping && styles[drawn])}
        style={{ width, height, right, bottom }}
      >
        {isTyping && [0, 1, 2].map((dot) => <span key={dot} className={styles.dot} />)}
        {shape === "dot" && <StatusIcon status={status} size={width} />}
        {shape === "phone" && (
          <svg viewBox="0 0 20 30" className={styles.phone} role="img" aria-label={t`Online on a phone`}>
            <path
              d="M3 0H17A3 3 0 0 1 20 3V27A3 3 0 0 1 17 30H3A3 3 0 0 1 0 27V3A3 3 0 0 1 3 0ZM3 5V20H17V5ZM10 22.5A2.5 2.5 0 1 0 10 27.5A2.5 2.5 0 1 0 10 22.5Z"
              fill="currentColor"
              fillRule="evenodd"
            />
          </svg>
        )}
      </span>
    </Tooltip>
  );
}
