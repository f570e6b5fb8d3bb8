import { FILLER_HEIGHT } from "./MessageListScrollManager";
import styles from "./ScrollFiller.module.css";

/** Looks like messages from afar, and stands for those that aren't loaded. */
export const ScrollFiller = ({ isBlank = false }) => (
  <div aria-hidden className={isBlank ? undefined : styles.filler} style={{ height: FILLER_HEIGHT }} />
);
