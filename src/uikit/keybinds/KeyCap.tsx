import styles from "./KeyCap.module.css";

/** One key of a shortcut, as it is printed on keyboards. */
export function KeyCap({ children }: { children: string }) {
  return (
    <kbd className={styles.cap} data-wide={children === "↵" || undefined}>
      {children}
    </kbd>
  );
}
