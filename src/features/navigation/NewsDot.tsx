import styles from "./NewsDot.module.css";

/** At the end of a row with new messages. */
export const NewsDot = () => <span className={styles.dot} />;
