import type { ComponentProps, CSSProperties } from "react";
import { classes } from "../styles/classes";
import styles from "./TextareaAutosize.module.css";

/** Whether the browser fits a text area to its text. Elsewhere a hidden copy of the text does that. */
export const isSelfSizing = globalThis.CSS?.supports("field-sizing", "content") ?? false;

interface TextareaAutosizeProps extends ComponentProps<"textarea"> {
  /** May only be left out where `isSelfSizing` is true. */
  value: string | undefined;
  minRows?: number;
  /** A longer text scrolls. */
  maxRows?: number;
}

/** A text field that grows with what is written in it. */
export function TextareaAutosize({ minRows = 1, maxRows, className, ...rest }: TextareaAutosizeProps) {
  return (
    <div
      className={classes(styles.field, className)}
      style={{ "--min-rows": minRows, "--max-rows": maxRows } as CSSProperties}
    >
      {!isSelfSizing && (
        <div aria-hidden className={styles.copy}>
          {`${rest.value || rest.placeholder || ""} `}
        </div>
      )}
      <textarea rows={1} {...rest} />
    </div>
  );
}
