import styles from "./SheetParts.module.css";

/** Where the finger takes hold of the sheet. */
export function SheetHandle() {
  return (
    <div data-sheet-grip className={styles.handle}>
      <div className={styles.bar} />
    </div>
  );
}
