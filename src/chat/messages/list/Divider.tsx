import { Trans } from "@lingui/react/macro";
import { classes } from "@/uikit/styles/classes";
import styles from "./Divider.module.css";

interface DividerProps {
  /** The key of its item: the list finds its place by it. */
  itemKey?: string;
  /** The day that begins; empty within one. */
  text: string;
  /** Everything below is new. */
  isUnread: boolean;
}

/** A line across the list: a new day, or where the user has read to. */
export function Divider({ itemKey, text, isUnread }: DividerProps) {
  return (
    // biome-ignore lint/a11y/useSemanticElements: a rule can't hold its text
    <div role="separator" data-item={itemKey} className={classes(styles.divider, isUnread && styles.unread)}>
      {text && <span className={styles.text}>{text}</span>}
      {isUnread && (
        <span className={styles.badge}>
          <Trans comment="new messages, over a line">New</Trans>
        </span>
      )}
    </div>
  );
}
