import { useEffect, useRef } from "react";
import styles from "./FormFailure.module.css";

/** The error of a control that has no place for one, scrolled into view because the save bar is elsewhere. */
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
