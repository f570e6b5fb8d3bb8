import { useSheetDragProps } from "./SheetContext";
import styles from "./SheetParts.module.css";

/** Where the finger takes hold of the sheet. */
export function SheetHandle() {
  return (
    <div {...useSheetDragProps()} className={styles.handle}>
      <div className={styles.bar} />
    </div>
  );
}
