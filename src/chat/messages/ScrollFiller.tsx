import { FILLER_HEIGHT } from "./MessageListScrollManager";
import styles from "./ScrollFiller.module.css";

/** Looks like messages from afar, and stands for those that aren't loaded. */
export const ScrollFiller = () => <div aria-hidden className={styles.filler} style={{ height: FILLER_HEIGHT }} />;
