import { useEffect, useRef } from "react";
import styles from "./FormFailure.module.css";

/** Shows the error of a control that can't show it itself. Scrolls into view, because the save bar may be far away. */
export function FieldError({ error }: { error: string | undefined }) {
  const paragraph = useRef<HTMLParagraphElement>(null);
  useEffect(() => {
    if (error) paragraph.current?.scrollIntoView({ block: "center" });
  }, [error]);
  if (!error) return null;
  return (
    <p ref={paragraph} role="alert" className={styles.fieldError}>
      {error}
    </p>
  );
}
