import styles from "./ExpressionPicker.module.css";

/** Marks an animated picture. */
export function GifBadge() {
  return (
    <span aria-hidden="true" className={styles.badge}>
      GIF
    </span>
  );
}
