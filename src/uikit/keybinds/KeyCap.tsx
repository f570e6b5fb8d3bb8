import styles from "./KeyCap.module.css";

/** One key of a shortcut. Always drawn from left to right: in a right-to-left text, ">" would appear as "<". */
export function KeyCap({ children }: { children: string }) {
  return (
    <kbd dir="ltr" className={styles.cap} data-wide={children === "↵" || undefined}>
      {children}
    </kbd>
  );
}
