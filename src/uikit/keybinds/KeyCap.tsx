import styles from "./KeyCap.module.css";

/** One key of a shortcut, as it is printed on keyboards: in a text from right to left, ">" would be drawn as "<". */
export function KeyCap({ children }: { children: string }) {
  return (
    <kbd dir="ltr" className={styles.cap} data-wide={children === "↵" || undefined}>
      {children}
    </kbd>
  );
}
