import { observer } from "mobx-react-lite";
import { getFormatLocale } from "@/core/i18n/i18n";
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
  if (count >= 100 && count < 1000) return "99+";
  const notation = count < 1000 ? "standard" : "compact";
  return new Intl.NumberFormat(getFormatLocale(), { notation, maximumFractionDigits: 0 })
    .format(count)
    .replace(/\s/g, "");
}
