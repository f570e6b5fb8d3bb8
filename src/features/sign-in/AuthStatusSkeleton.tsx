import { Spinner } from "@/uikit/indicators/Spinner";
import styles from "./AuthStatus.module.css";

/** The placeholder of an `AuthStatus` whose outcome isn't known yet. */
export function AuthStatusSkeleton() {
  return (
    <div className={styles.status}>
      <div className={styles.icon}>
        <Spinner size="small" />
      </div>
      <span className={styles.titleBar} />
      <span className={styles.textBar} />
    </div>
  );
}
