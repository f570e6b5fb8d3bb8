import styles from "./SheetParts.module.css";

/** The drag handle. */
export function SheetHandle() {
  return (
    <div data-sheet-grip className={styles.handle}>
      <div className={styles.bar} />
    </div>
  );
}
