import { observer } from "mobx-react-lite";
import { formatNumber } from "@/core/util/formatNumber";
import { classes } from "../styles/classes";
import styles from "./MentionBadge.module.css";

export interface MentionBadgeProps {
  mentionCount: number;
  size?: "medium" | "small";
}

/** A count in a red pill; draws nothing for zero. */
export const MentionBadge = observer(function MentionBadge({ mentionCount, size = "medium" }: MentionBadgeProps) {
  if (mentionCount <= 0) return null;
  return <span className={classes(styles.badge, styles[size])}>{formatCount(mentionCount)}</span>;
});

function formatCount(count: number): string {
  if (count < 1000) return count >= 100 ? "99+" : formatNumber(count);
  return formatNumber(count, { notation: "compact", maximumFractionDigits: 0 }).replace(/\s/g, "");
}
