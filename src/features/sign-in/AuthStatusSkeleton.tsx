import { Spinner } from "@/uikit/indicators/Spinner";
import styles from "./AuthStatus.module.css";

/** Holds the place of an `AuthStatus` until it is known what that says. */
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
