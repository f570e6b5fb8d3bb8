import { useLingui } from "@lingui/react/macro";
import styles from "./SkeletonRows.module.css";

const WIDTHS = ["46%", "62%", "38%", "54%"];

/** Placeholder rows for a list that is loading. */
export function SkeletonRows() {
  const { t } = useLingui();
  return (
    <div role="status" aria-label={t`Loading...`} className={styles.rows}>
      {WIDTHS.map((width) => (
        <div key={width} className={styles.row}>
          <span className={styles.picture} />
          <span className={styles.line} style={{ width }} />
        </div>
      ))}
    </div>
  );
}
