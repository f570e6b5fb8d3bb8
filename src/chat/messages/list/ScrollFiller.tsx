import { FILLER_HEIGHT } from "./MessageListScrollManager";
import styles from "./ScrollFiller.module.css";

/** The placeholder for messages that aren't loaded or drawn. */
export const ScrollFiller = ({ isBlank = false }) => (
  <div aria-hidden className={isBlank ? undefined : styles.filler} style={{ height: FILLER_HEIGHT }} />
);
