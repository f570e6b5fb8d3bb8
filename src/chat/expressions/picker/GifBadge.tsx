import styles from "./ExpressionPicker.module.css";

/** Marks a picture that moves. */
export function GifBadge() {
  return (
    <span aria-hidden="true" className={styles.badge}>
      GIF
    </span>
  );
}
