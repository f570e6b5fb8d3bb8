import styles from "./SheetParts.module.css";

export function SheetHandle() {
  return (
    <div data-sheet-grip className={styles.handle}>
      <div className={styles.bar} />
    </div>
  );
}
