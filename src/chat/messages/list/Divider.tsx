import { Trans } from "@lingui/react/macro";
import { classes } from "@/uikit/styles/classes";
import styles from "./Divider.module.css";

interface DividerProps {
  /** The item's key, by which the list finds the element. */
  itemKey?: string;
  /** The date of the day that begins. Empty for a divider within a day. */
  text: string;
  /** Whether the messages below are unread. */
  isUnread: boolean;
}

/** The divider above a new day, above the first unread message, or both. */
export function Divider({ itemKey, text, isUnread }: DividerProps) {
  return (
    // biome-ignore lint/a11y/useSemanticElements: an `hr` can't contain text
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
