import styles from "./UnreadDot.module.css";

/** Marks a row that has unread messages. */
export const UnreadDot = () => <span className={styles.dot} />;
